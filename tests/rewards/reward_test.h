/*
 * Signs in an account whose single child has the given garden and gold, and makes that child the
 * active one before the test's own steps begin.
 */
#pragma once
#include "../app/start_test.h"
#include "backend/children/subusers.h"

/// Mia plays, who has earned some coins.
struct RewardTest : StartTest {
    explicit RewardTest(const std::string& garden = "", int gold = 100) {
        boost::json::object mia{{"name", "Mia"}, {"gold", gold}, {"garden", garden}};
        account = SignIn(boost::json::serialize(boost::json::object{{"children", boost::json::array{mia}}}).c_str());
        // The list has to be loaded before a child can be selected by its index.
        REQUIRE(Wait(client().Subusers->Load()));
        client().Subusers->SelectActive(0);
    }
    void Play(const std::string& script) {
        Do(script);
        Run(0.5f);
    }

    boost::json::value account;
};
