/*
 * Turns the scores of an assessment into the child's training mode, for math in the Ravolin
 * settings and for reading in the Sipuna settings. Both methods then note the count of completed
 * games and the present time, from which the next assessment falls due.
 */
#include "backend/subuser.h"

/// A later assessment is due so many games after this one.
static void NoteTest(TrainingSettings& settings, int completedGames) {
    // At least 1, because a stored count of 0 reads as "never tested" and would make the next
    // assessment due at once.
    settings.lastTestCompletedGamesCount = std::max(1, completedGames);
    settings.LastTestDate(DateTime::Now());
}

/// 1 for a weak score, 2 for one below the average, 3 for all others.
static int Band(float score) { return score > 25 ? 3 : score > 10 ? 2 : 1; }

void TobixMathDataStore::BeforeSave(const TobixMathSummaryData& summary) {
    using enum RavolinSettings::TrainingMode;
    RavolinSettings& settings = subuser.Settings.Ravolin();
    int numbers = Band(summary.basalNumber) + Band(summary.complexNumber);
    // The sum of both bands runs from 2 to 6. Scores of 12 and 8 give 2 + 1 = 3 and so
    // BasisNumerisch; 30 and 8 give 3 + 1 = 4.
    if (numbers < 4) settings.trainingMode = BasisNumerisch;
    else if (numbers == 4) settings.trainingMode = Ausgeglichen;
    else if (summary.calculation <= 25) settings.trainingMode = Rechnen;
    else settings.trainingMode = summary.workingMemory > 25 ? Ausgeglichen : Arbeitsgedaechtnis;
    NoteTest(settings, subuser.StatisticsCompletedTrainingGames());
}

void TobixDeuDataStore::BeforeSave(const TobixDeuSummaryData& summary) {
    using enum SipunaSettings::TrainingMode;
    SipunaSettings& settings = subuser.Settings.Sipuna();
    bool readsWell = summary.lesen >= 25, writesWell = summary.schreiben >= 25;
    settings.trainingMode = readsWell == writesWell ? Kombiniert : readsWell ? Rechtschreiben : Lesen;
    NoteTest(settings, subuser.StatisticsCompletedTrainingGames());
}
