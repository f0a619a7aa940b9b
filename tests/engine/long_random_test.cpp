/*
 * Shakes the engine with chance: nearly every callback of a Restless ends in `Act`, which picks
 * some Restless and does one of many things to it, and that causes further callbacks. Flags in
 * each component check the order of its life, and `CheckTree` checks the object tree after each
 * frame. Chance comes from `dice` alone, seeded anew for each run.
 */
#include "engine/tweens/tween.h"
#include "scene_test.h"
#include <random>

// Objects that do anything at any time, and keep watch on what they are told. Most faults of lifetime show only so; run
// it with -DSANITIZE=ON. A seed that fails is tried alone with RANDOM_SEED=….

namespace {

std::mt19937 dice;
// Gives 0 to sides - 1. The number of sides must be above 0, so lists are checked for being empty
// before their size gets here.
int Roll(int sides) { return int(dice() % sides); }
// How many calls of `Act` are running inside one another; a high value also serves to switch `Act`
// off.
int depth = 0;

}  // namespace

class Restless : public Component {
public:
    static inline Event<int> global;
    // Loans stay here after their return, so one may be returned twice or after its object has
    // ended.
    static inline std::vector<Loan> loans;
    // Living components. It limits growth during a run and must be 0 at its end.
    static inline int count = 0;

    Restless() { count++; }
    // The flags are left out on purpose: a copy starts a life of its own, and with `created` taken
    // over its own `Created` would fail.
    Restless(const Restless& source)
        : Component(source), other(source.other), component(source.component), others(source.others),
          happens(source.happens), inner(source.inner), signal(source.signal), held(source.held) {
        count++;
    }
    ~Restless() override { count--; }

    Ref<Object> other;
    Ref<Restless> component;
    std::vector<Ref<Restless>> others;
    Event<int> happens;
    TaskHandle inner;
    Signal signal;
    TweenHandle tween;
    // Keeps a Ref inside a std::function, so Refs are also copied and destroyed within closures.
    std::function<bool()> held = [other = other] { return bool(other); };

    bool created = false, enabled = false, started = false, gone = false;
    bool endsWhenEnabled = false;

    void Act();
    void Move();
    void Handle(int value) {
        REQUIRE(!gone);
        // Among the values 0 to 99 that are raised, 15 are multiples of 7, so about every seventh
        // call throws into `Raise`.
        if (value % 7 == 0) throw std::runtime_error("handler");
        Act();
    }
    Task Work(int steps) {
        // Too long for the usual buffer inside a std::string, so a coroutine frame that is lost or
        // used too late shows up under a sanitizer.
        std::string local = "something that needs memory of its own";
        while (steps-- > 0) {
            Act();
            switch (Roll(9)) {
            case 0: co_await NextFrame(); break;
            case 1: co_await EndOfFrame(); break;
            case 2: co_await Seconds(Roll(10) / 50.0f); break;
            case 3: co_await Until([this] { return signal.IsSet(); }); break;
            case 4: co_await Until([] { return Roll(3) == 0; }); break;
            case 5: co_await inner; break;
            case 6: co_await Work(Roll(3)); break;
            case 7:
                // The awaited task runs in another component, which may end while this one waits.
                if (component) co_await component->Work(Roll(3));
                break;
            case 8:
                if (Roll(4) == 0) throw std::runtime_error(local);
                break;
            }
        }
    }

private:
    void Created() override {
        // Tests and sets the flag in one step, before `Act`, since that can lead back to this same
        // component.
        REQUIRE(!std::exchange(created, true));
        Act();
    }
    void Enabled() override {
        REQUIRE(created);
        REQUIRE(!gone);
        REQUIRE(!std::exchange(enabled, true));
        if (endsWhenEnabled) DestroyNow(&object());
        else Act();
    }
    void Started() override {
        REQUIRE(enabled);
        REQUIRE(!std::exchange(started, true));
        Act();
    }
    void Disabled() override {
        // Already off when `Act` runs, so an `Act` that shows the object again finds `Enabled`
        // ready for it.
        REQUIRE(std::exchange(enabled, false));
        Act();
    }
    void Destroyed() override {
        REQUIRE(created);
        REQUIRE(!enabled);
        REQUIRE(object().Components().size() > 0);
        Act();
        // Set only after `Act`, since what that causes still belongs to the component's life. From
        // here on `Enabled` and `Handle` fail.
        gone = true;
    }
    void EveryFrame() override { Frame(); }
    void LateFrame() override { Frame(); }
    void PhysicsStep() override { Frame(); }
    void Frame() {
        REQUIRE(started);
        REQUIRE(enabled);
        REQUIRE(IsActive());
        if (Roll(2) == 0) Act();
    }

    SCENE_VALUES(Restless, Component, other, component, others)
};
COMPONENT(Restless)

static Restless* Anyone() {
    // Hidden ones are included, so they too can be shown, moved or destroyed. The result may be
    // null or the caller itself.
    auto all = Scenes::All<Restless>(Hidden::Included);
    return all.empty() ? nullptr : all[Roll(int(all.size()))];
}

/// A sequence whose calls steer it. One that was sent back to its beginning must come from there.
void Restless::Move() {
    struct Run {
        TweenHandle tween;
        int nextCall = 0;
    };
    // Each sequence has its own counter, held by its calls. A second `Move` overwrites `tween`,
    // but the calls of the older sequence go on using theirs.
    auto run = std::make_shared<Run>();
    auto call = [this, run](int number) {
        return [this, run, number] {
            // Calls must come as 0, 1, 2. After a rewind or restart the next has to be 0 again.
            REQUIRE(number == run->nextCall++);
            int steer = Roll(6);
            // Comes before the steering below, so the count would be right even if call 0 came
            // from within it.
            if (steer < 2) run->nextCall = 0;
            if (steer == 0) run->tween.Rewind();
            if (steer == 1) run->tween.Restart();
            if (steer == 2) Act();
        };
    };
    tween = run->tween =
        Sequence({call(0), call(1), {LocalMoveXTo(object(), 9), {.time = 0.05f}}, call(2)}, {.owner = this});
}

void Restless::Act() {
    // At most five calls nest: the one that finds depth 4 raises it to 5, and the next returns. A
    // third of the others do nothing.
    if (depth > 4 || Roll(3) == 0) return;
    struct Deeper {
        Deeper() { depth++; }
        // A destructor counts down, so the depth is also right when an exception leaves `Act`.
        ~Deeper() { depth--; }
    } deeper;

    Restless* who = Anyone();
    if (!who) return;
    Object& target = who->object();
    // Creation stops from 150 components on, while destroying goes on; otherwise copies of whole
    // branches would grow without end.
    bool room = count < 150;
    // The number must match the cases 0 to 35. A case that is added needs a higher one, or it
    // never gets its turn.
    switch (Roll(36)) {
    case 0:
    case 1:
        if (room) MakeObject("new", Roll(3) ? &target : nullptr).Add<Restless>();
        break;
    case 2:
        if (room) target.Add<Restless>();
        break;
    case 3:
    case 4: target.Hide(); break;
    case 5:
    case 6:
    case 7: target.Show(); break;
    case 8:
        if (Roll(3) == 0) Destroy(&target);
        break;
    case 9:
        if (Roll(2)) Destroy(who);
        break;
    case 10:
        if (Roll(3) == 0) DestroyNow(&target);
        break;
    case 11: DestroyAfter(&target, Roll(10) / 30.0f); break;
    case 12:
        if (room) Copy(target, Roll(2) ? &object() : nullptr);
        break;
    case 13:
        // An object can't go below itself or its own descendant, as that would close the tree into
        // a ring.
        if (&target != &object() && !object().IsBelow(target))
            target.Parent(&object(), Roll(2) ? Keep::World : Keep::Local);
        break;
    case 14: target.Parent(nullptr); break;
    // Places from -2 to 2 include ones outside the list of siblings.
    case 15: target.Index(Roll(5) - 2); break;
    case 16: who->SwitchOn(Roll(2)); break;
    // Here the other object owns a task that works on this one, and in the next case it is the
    // other way round. So owner and worker may end in either order.
    case 17: inner = who->Start(Work(1 + Roll(4))); break;
    case 18: inner = Start(who->Work(1 + Roll(4))); break;
    case 19: who->StopTask<&Restless::Work>(); break;
    case 20: who->inner.Stop(); break;
    case 21:
        // The call belongs to `who` and may come after this component has ended, so it holds a Ref
        // and looks first.
        who->After(Roll(10) / 50.0f, [me = Ref(this)] {
            if (me) me->Act();
        });
        break;  // ends with `who`
    // This call belongs to the component itself, so the plain `this` is enough.
    case 22: Repeat(0.1f, 0.05f, [this] { Act(); }); break;
    case 23: CancelCalls(); break;
    case 24: happens.Add(who, &Restless::Handle); break;
    case 25: global.Add(this, &Restless::Handle); break;
    case 26: who->happens.Raise(Roll(100)); break;
    case 27:
        global.Raise(Roll(100));
        global.Remove(who, &Restless::Handle);
        break;
    case 28:
        // No template is given under "none", so an empty loan comes up as well.
        if (Loan loan = Pool::Take(room ? "restless" : "none")) loans.push_back(loan);
        break;
    case 29:
        if (!loans.empty()) Pool::Return(loans[Roll(int(loans.size()))]);
        break;
    case 30: who->signal.Set(); break;
    case 31:
        other = &target;
        component = who;
        others.push_back(who);
        break;
    case 32:
        // One time in 20 a scene is loaded, and of those one in five is the text that can't be
        // read.
        if (Roll(20) == 0) Scenes::Load(Roll(5) ? "random" : "broken");
        if (Roll(10) == 0) target.KeepAcrossScenes();
        if (other) other->LocalPosition({float(Roll(9)), 0});
        for (Object* child : target.Children())
            if (Roll(3) == 0) DestroyNow(child);
        break;
    case 33: who->Move(); break;
    case 34: who->tween.Stop(); break;
    case 35:  // what comes back from below something hidden is enabled once more, and acts
        if (Loan loan = Pool::Take(room ? "restless" : "none")) {
            Ref<Object> hidden = &MakeObject("hidden");
            hidden->Hide();
            loan->Parent(hidden.Get());
            // Moving below the hidden object disables the loan, whose `Act` may already have
            // destroyed it. So the loan is asked again.
            if (auto* lent = loan ? loan->Get<Restless>() : nullptr) lent->endsWhenEnabled = Roll(2);
            // On its way back the object may destroy itself in `Enabled`, in the middle of the
            // return. That must not throw.
            REQUIRE_NOTHROW(Pool::Return(loan));
            Destroy(hidden.Get());
        }
        break;
    }
}

/// What holds between two frames, whatever happened.
static void CheckTree() {
    for (Object* root : Scenes::Roots())
        VisitTree(*root, Hidden::Included, [](Object& each) {
            // Active means shown itself and below nothing inactive: a shown child of a hidden
            // parent is not active.
            REQUIRE(each.IsActive() == (each.IsShown() && (!each.Parent() || each.Parent()->IsActive())));
            for (Component* component : each.Components()) {
                // The cast holds as long as the scene and template texts below put no component
                // but Restless on their objects.
                auto& one = static_cast<Restless&>(*component);
                REQUIRE(&one.object() == &each);
                REQUIRE(one.enabled == one.IsActive());
                REQUIRE(!one.gone);
            }
            for (Object* child : each.Children()) REQUIRE(child->Parent() == &each);
            return false;
        });
}

TEST_CASE("anything may happen at any time") {
    // Without a seed from the environment, the seeds 1 to 60 run.
    const char* given = std::getenv("RANDOM_SEED");
    unsigned first = given ? std::atoi(given) : 1, last = given ? first : 60;
    for (unsigned seed = first; seed <= last; seed++) {
        CAPTURE(seed);
        dice.seed(seed);
        SceneFile::GiveTemplate(
            "restless",
            R"({ "name": "pooled", "Restless": {}, "children": [ { "name": "in it", "Restless": { "other": "pooled" } } ] })");
        std::string objects =
            R"({ "name": "a", "Restless": { "component": "b/c" } }, { "name": "b", "Restless": {}, "children": [ { "name": "c", "Restless": {} } ] },
                                 { "name": "d", "active": false, "Restless": {} })";
        // A lone brace is no complete JSON, so loading this scene fails.
        SceneFile::GiveScene("broken", "{");
        {
            SceneTest scene;
            SceneFile::GiveScene("random", R"({ "objects": [ )" + objects + "] }");
            Scenes::Load("random");
            for (int frame = 0; frame < 400; frame++) {
                // The objects may have destroyed one another to the last, and then nothing would
                // act any more.
                if (Scenes::Roots().empty()) Scenes::Load("random");
                scene.Frame();
                CheckTree();
                // Handlers and tasks throw on purpose, so what gets logged counts for nothing
                // here.
                scene.log.clear();
            }
            // Both are static and outlive the scene; the next seed would meet handlers and loans
            // of this one.
            Restless::global.Clear();
            Restless::loans.clear();
            // Above the limit in `Act`, so the callbacks during the teardown still check their
            // flags but start nothing new.
            depth = 99;  // let it end quietly
        }
        depth = 0;
        // Checked after the block has ended the scene: anything left was never destroyed.
        CHECK(Restless::count == 0);
    }
}
