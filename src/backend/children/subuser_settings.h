#pragma once
#include "backend/children/ravolin_settings.h"
#include "backend/children/sipuna_settings.h"
#include "backend/waiting/versions.h"

/// A child's settings in all editions. Each edition's are a JSON text of their own, which is read when somebody asks
/// for it and only then written anew: what this app doesn't know goes back as it came.
struct SubuserSettings {
    /// From and to a child's "gameSettings". A text that can't be read gives a new child's, and goes back as it came.
    static SubuserSettings Of(const std::string& gameSettings);
    std::string Text() const;
    std::string unreadable;

    RavolinSettings& Ravolin();
    SipunaSettings& Sipuna();

    std::string ravolin, sipuna, partner, brelt;
    /// Those of the child's profile. They travel in "partner", an edition without settings, which every app hands on.
    decltype(Version::saves) saves;
    std::string digest;

    void BeforeWriting();
    void AfterReading();

private:
    std::optional<RavolinSettings> math;
    std::optional<SipunaSettings> reading;
};
BOOST_DESCRIBE_STRUCT(SubuserSettings, (), (ravolin, sipuna, partner, brelt))
