#pragma once
#include "flow/game_catalogue.h"

/// Where each child's day begins, whoever asks for it: its card, or the book into which it was just written.
struct TxStartKidDay {
    /// The child plays from now on. Who has been through the first story may choose one before the day begins.
    static void StartKidDay(Subuser& subuser);

    /// Leaves the running scene for those of the selected child's day.
    static void GenerateAndPlayScenechain(bool skipStory);
    static std::vector<std::string> GenerateSceneChain(Subuser& subuser, bool skipStory);
};
