/*
 * Decides what becomes of a service that is created while another is in charge, and makes the
 * object for one that is asked for but not there. TxSingleton uses both: Created calls Admit and
 * goes on to Began only on true, and instance calls MakeObjectFor.
 */
#include "app/services.h"
#include "engine/scene/scene_file.h"

bool Services::Admit(Component& newOne, const Component* there, const ServicePolicy& policy) {
    bool isSecond = there && there != &newOne;
    if (isSecond && policy.second == ServicePolicy::ItsObjectGoes) {
        newOne.object().Hide();  // nothing on it or below it begins
        Destroy(&newOne.object());
        return false;
    }
    if (isSecond && policy.second == ServicePolicy::ItGoes) {
        newOne.SwitchOn(false);
        Destroy(&newOne);
        return false;
    }
    // Second ones with ItStays or ItTakesOver get here, too.
    if (policy.survives) newOne.object().KeepAcrossScenes();
    return true;
}

Object& Services::MakeObjectFor(const std::type_info& type, const ServicePolicy& policy) {
    if (!policy.object) return MakeObject("(singleton) " + ReadableName(type));
    if (!SceneFile::HasTemplate(policy.object)) return MakeObject(policy.object);
    Object& copy = CopyTemplate(policy.object);
    copy.name = policy.object;
    return copy;
}
