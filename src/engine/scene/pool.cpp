/*
 * Lends out copies of templates and takes them back hidden instead of destroying them. One list
 * holds parked and lent objects alike, told apart by the loan number, which `Take` sets and
 * `Return` clears. Since a new loan gets a new number, an old `Loan` no longer matches once its
 * object is back.
 */
#include "engine/scene/pool.h"
#include "engine/scene/scene_file.h"
#include "engine/scene/tree.h"
#include "engine/tweens/tween.h"
#include <algorithm>

namespace {

struct Pooled {
    Ref<Object> object;
    std::string templateName;
    Vec3 place, angles;  // the template's
    uint32_t loan;       // 0 while it is parked
};

std::vector<Pooled> all;  // those of a former scene read none and are dropped
uint32_t loans = 0;

}  // namespace

Loan Pool::Take(std::string_view templateName) {
    // Must come first: `fits` dereferences the objects, which throws for a destroyed one.
    std::erase_if(all, [](const Pooled& each) { return !each.object; });
    auto fits = [&](const Pooled& each) {
        return !each.loan && each.templateName == templateName && !SceneTree::IsDoomed(*each.object);
    };
    auto parked = std::find_if(all.begin(), all.end(), fits);
    // Counted up before use, so the first loan is 1 and 0 stays free for "parked".
    Loan loan{nullptr, ++loans};
    if (parked != all.end()) {
        parked->loan = loan.number;
        loan.object = parked->object;
        loan->Place(parked->place);
        loan->LocalAngles(parked->angles);
        loan->ToFront();
    } else {
        if (!SceneFile::HasTemplate(templateName)) return {};
        Object& copy = SceneFile::Template(templateName);
        copy.name += "(Clone)";
        loan.object = &copy;
        all.push_back({&copy, std::string(templateName), copy.Place(), copy.LocalAngles(), loan.number});
        // The loan is listed before the object enters the scene, so `LoanOf` already knows it
        // during that step.
        SceneTree::Enter({&copy});
    }
    for (int tries = 0; loan && !loan->IsActive() && tries < 10; tries++)
        loan->Show();  // some hide themselves in `Created`
    return loan;
}

void Pool::Return(const Loan& loan) {
    // An empty loan has the number 0 and would match a parked entry; the test for `!loan` catches
    // that.
    auto lent = std::find_if(all.begin(), all.end(), [&](auto& each) { return each.loan == loan.number; });
    if (!loan || lent == all.end() || SceneTree::IsDoomed(*loan)) return;
    // Cleared before anything else runs, so a second return from within the steps below finds no
    // entry.
    lent->loan = 0;
    // Whoever hears of one of these steps may destroy the object, or the loan.
    Ref<Object> object = loan.object;
    Tweens::CompleteBelow(*object, Tweens::Callbacks::Skip);
    if (object) object->Parent(nullptr, Keep::Local);
    if (object) object->Hide();
}

Loan Pool::LoanOf(const Object& object) {
    for (const Pooled& each : all)
        if (each.loan && each.object == &object) return {each.object, each.loan};
    return {};
}
