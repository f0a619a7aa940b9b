#pragma once
#include "backend/children/training_settings.h"

/// What the reading edition keeps of a child. A level is counted from 1; below 0 the game is out of the child's
/// rotation, and its level is the number without the sign.
struct SipunaSettings : TrainingSettings {
    /// What the training dwells on; the reading assessment decides.
    enum class TrainingMode { Kombiniert, Lesen, Rechtschreiben };

    /// Where a child begins, by its class; the first one is pre-school. 0 means that nobody has said it yet.
    static constexpr int scoreOfClass[] = {1, 900, 1500, 1800, 2400};

    std::string playedGames;  // scenes joined by ",", the last one played at the end
    int dynamicTrainingScore = 0, accumulatedTrainingScore = 0;
    int statisticsCompletedTrainingGames = 0;
    int lastBadgeCompletedGamesCount = 0;  // so many have brought their badges; 0: nobody has counted yet
    int m1g01Level = 1, m1g02Level = 1, m1g03Level = 1, m1g04Level = 1, m1g05Level = 1, m1g07Level = 1, m1g09Level = 1,
        m1g11Level = 1, m1g12Level = 1;
    int m2g01Level = 1, m2g02Level = 1, m2g03Level = 1, m2g04Level = 1, m2g05Level = 1, m2g06Level = 1;
    int m3g01Level = 1, m3g02Level = 1, m3g03Level = 1, m3g04Level = 1, m3g05Level = 1, m3g06Level = 1, m3g07Level = 1;
    int m4g01Level = 1, m4g02Level = 1, m4g03Level = 1, m4g04Level = 1, m4g05Level = 1, m4g06Level = 1, m4g07Level = 1,
        m4g08Level = 1, m4g12Level = 1, m4g13Level = 1, m4g15Level = 1, m4g18Level = 1, m4g19Level = 1;
    bool hasPlayedm4g19 = false;
    TrainingMode trainingMode = TrainingMode::Kombiniert;
};
BOOST_DESCRIBE_STRUCT(SipunaSettings, (TrainingSettings),
                      (playedGames, dynamicTrainingScore, accumulatedTrainingScore, statisticsCompletedTrainingGames,
                       m1g01Level, m1g02Level, m1g03Level, m1g04Level, m1g05Level, m1g07Level, m1g09Level, m1g11Level,
                       m1g12Level, m2g01Level, m2g02Level, m2g03Level, m2g04Level, m2g05Level, m2g06Level, m3g01Level,
                       m3g02Level, m3g03Level, m3g04Level, m3g05Level, m3g06Level, m3g07Level, m4g01Level, m4g02Level,
                       m4g03Level, m4g04Level, m4g05Level, m4g06Level, m4g07Level, m4g08Level, m4g12Level, m4g13Level,
                       m4g15Level, m4g18Level, m4g19Level, hasPlayedm4g19, trainingMode, lastBadgeCompletedGamesCount))
