/*
 * Holds the math edition's levels, training mode, game counts and coin hunt date on top of the
 * shared training settings. The field names matter beyond this struct: they are the member names
 * in a child's profile, where the join chooses its rule by them.
 */
#pragma once
#include "backend/children/training_settings.h"

/// What the math edition keeps of a child. A level is counted from 1.
struct RavolinSettings : TrainingSettings {
    /// Which mix of games a day offers; the math assessment decides.
    enum class TrainingMode {
        Normal,
        Verbal,
        Numerisch,
        NurMathe,
        Ausgeglichen,
        BasisNumerisch,
        Rechnen,
        Arbeitsgedaechtnis,
        QuendaStudie2020
    };

    // There is no level for games 25 and 27. The ending "Level" makes a join keep the higher
    // number.
    int game1Level = 1, game2Level = 1, game3Level = 1, game4Level = 1, game5Level = 1, game6Level = 1, game7Level = 1,
        game8Level = 1, game9Level = 1, game10Level = 1, game11Level = 1, game12Level = 1, game13Level = 1,
        game14Level = 1, game15Level = 1, game16Level = 1, game17Level = 1, game18Level = 1, game19Level = 1,
        game20Level = 1, game21Level = 1, game22Level = 1, game23Level = 1, game24Level = 1, game26Level = 1,
        game28Level = 1;
    TrainingMode trainingMode = TrainingMode::Ausgeglichen;
    // Joined by adding what each device has counted, so it should only be changed by counting on.
    int completedGamesCount = 0;
    int lastNubbetCompletedGamesCount = 0;  // games completed at the last coin hunt

    DateTime LastNubbetDate() const { return TarnukConstants::ReadDate(lastNubbetDate); }
    void LastNubbetDate(const DateTime& date) { lastNubbetDate = TarnukConstants::DateText(date); }
    // Kept as text; the two methods above convert it.
    std::string lastNubbetDate = never;
};
// Boost.Describe shows only the fields listed here, so a new one has to be added to be saved.
BOOST_DESCRIBE_STRUCT(RavolinSettings, (TrainingSettings),
                      (game1Level, game2Level, game3Level, game4Level, game5Level, game6Level, game7Level, game8Level,
                       game9Level, game10Level, game11Level, game12Level, game13Level, game14Level, game15Level,
                       game16Level, game17Level, game18Level, game19Level, game20Level, game21Level, game22Level,
                       game23Level, game24Level, game26Level, game28Level, trainingMode, completedGamesCount,
                       lastNubbetCompletedGamesCount, lastNubbetDate))
