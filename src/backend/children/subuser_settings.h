#pragma once
#include "backend/children/ravolin_settings.h"
#include "backend/children/sipuna_settings.h"

/// A child's settings in all editions. Each edition's are a JSON text of their own, which is read when somebody asks
/// for it and only then written anew: what this app doesn't know goes back as it came.
struct SubuserSettings {
    RavolinSettings& Ravolin();
    SipunaSettings& Sipuna();

    std::string ravolin, sipuna, partner, brelt;

    void BeforeWriting();

private:
    std::optional<RavolinSettings> math;
    std::optional<SipunaSettings> reading;
};
BOOST_DESCRIBE_STRUCT(SubuserSettings, (), (ravolin, sipuna, partner, brelt))
