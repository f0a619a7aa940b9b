/*
 * Derives the training mode from an evaluated math or reading assessment and notes the game count
 * and end date of that test, not those of the moment of saving. It also tells whether files of a
 * reading assessment still lie on the device.
 */
#include "backend/children/subuser.h"
#include "engine/storage/files.h"

/// 1 for a weak score, 2 for one below the average, 3 for all others.
static int Band(float score) { return score > 25 ? 3 : score > 10 ? 2 : 1; }

void TobixMathDataStore::BeforeSave(const TobixMathSummaryData& test) {
    using enum RavolinSettings::TrainingMode;
    RavolinSettings& settings = subuser.Settings.Ravolin();
    // An equal count passes, since EvaluateAndSave has already noted this same test before it is
    // sent. With 60 noted, a test taken at 40 games changes nothing.
    if (std::max(1, test.completedGamesCount) < settings.lastTestCompletedGamesCount)
        return;  // a later one has decided
    int numbers = Band(test.basalNumber) + Band(test.complexNumber);
    if (numbers < 4) settings.trainingMode = BasisNumerisch;
    else if (numbers == 4) settings.trainingMode = Ausgeglichen;
    else if (test.calculation <= 25) settings.trainingMode = Rechnen;
    else settings.trainingMode = test.workingMemory > 25 ? Ausgeglichen : Arbeitsgedaechtnis;
    settings.NoteTest(test.completedGamesCount, test.EndDate);
}

void TobixDeuDataStore::BeforeSave(const TobixDeuSummaryData& test) {
    using enum SipunaSettings::TrainingMode;
    SipunaSettings& settings = subuser.Settings.Sipuna();
    bool readsWell = test.lesen >= 25, writesWell = test.schreiben >= 25;
    // With both scores on the same side of 25 the mode is Kombiniert; otherwise the weaker skill
    // is trained.
    settings.trainingMode = readsWell == writesWell ? Kombiniert : readsWell ? Rechtschreiben : Lesen;
    settings.NoteTest(test.completedGamesCount, test.EndDate);
}

bool TobixDeuDataStore::LocalDataExists() const {
    auto has = [this](const char* file) {
        return std::filesystem::exists(PersistentFolder() / (std::to_string(subuser.id) + file));
    };
    return has("_deu_summaryData.json") || has("_deu_taskData.json");
}
