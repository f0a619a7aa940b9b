/*
 * Ties the Body and Collider components to one Box2D world, which is made at first use. Enabling a
 * component adds it there and disabling takes it out. Each step first carries objects moved by
 * code into the world, then simulates, writes the awake dynamic bodies back to their objects and
 * at last tells who met. Box2D's user data holds plain pointers, to the Object in a body and to
 * the Collider in a fixture, so both must outlive what points to them.
 */
#include "engine/physics/body.h"
#include "engine/scene/tree.h"
#include <algorithm>
#include <box2d/box2d.h>
#include <numbers>

COMPONENT(Body)
COMPONENT(Collider)

namespace {

constexpr float degree = std::numbers::pi_v<float> / 180;

Vec2 gravity{0, -981};
// Shapes are converted once, when their collider is added, so this has to be set before colliders
// are enabled.
float unitsPerMetre = Physics::usualUnitsPerMetre;

b2Vec2 Metres(Vec2 units) { return {units.x / unitsPerMetre, units.y / unitsPerMetre}; }
Vec2 Units(b2Vec2 metres) { return {metres.x * unitsPerMetre, metres.y * unitsPerMetre}; }

}  // namespace

/// The physics of the running scene. A moving body leads its object; a standing one follows it.
struct PhysicsWorld : b2ContactListener {
    struct Meeting {
        Ref<Object> first, second;
        bool trigger;
    };

    b2World world{Metres(gravity)};
    std::vector<Meeting> meetings;  // of this step: they are told when everything may be changed

    PhysicsWorld() { world.SetContactListener(this); }
    static PhysicsWorld& Get() {
        static PhysicsWorld physics;
        return physics;
    }

    static Object& ObjectOf(b2Body* body) { return *reinterpret_cast<Object*>(body->GetUserData().pointer); }

    b2Body* Make(Object& object, b2BodyType type) {
        b2BodyDef definition;
        definition.type = type;
        definition.position = Metres(object.Position().XY());
        definition.angle = object.Angles().z * degree;
        definition.userData.pointer = reinterpret_cast<uintptr_t>(&object);
        return world.CreateBody(&definition);
    }

    void Add(Collider& collider) {
        if (collider.fixture) return;  // its body was there first and has taken it along
        // With a live body above it the collider becomes a part of that one; otherwise it gets a
        // kinematic body of its own, and its empty owner tells Remove to destroy that too.
        Body* owner = collider.object().GetAbove<Body>();
        bool moves = owner && owner->body;
        b2Body* body = moves ? owner->body : Make(collider.object(), b2_kinematicBody);
        collider.owner = moves ? owner : nullptr;

        // The shape as it stands in the world, told from the body's place.
        const Matrix& world = collider.object().World();
        // The length of a column is the scale, however the object is turned: scale 2 turned by 90
        // degrees gives the column (0, 2, 0).
        float wide = world.x.Length(), high = world.y.Length();
        b2Vec2 centre = body->GetLocalPoint(Metres((world * Vec3(collider.centre)).XY()));
        b2CircleShape circle;
        b2PolygonShape box;
        circle.m_p = centre;
        // What has no area has no weight, and a box without one ends the program.
        constexpr float least = 0.005f;  // metres
        circle.m_radius = std::max(collider.radius * wide / unitsPerMetre, least);
        // SetAsBox takes half the sides, and an angle relative to the body: 30 degrees under a
        // body at 10 gives 20.
        b2Vec2 half = Metres(Vec2{collider.size.x * wide, collider.size.y * high} * 0.5f);
        box.SetAsBox(std::max(half.x, least), std::max(half.y, least), centre,
                     collider.object().Angles().z * degree - body->GetAngle());

        b2FixtureDef definition;
        // A radius above 0 chooses the circle. CreateFixture copies the shape, so both may live on
        // the stack.
        definition.shape = collider.radius > 0 ? static_cast<b2Shape*>(&circle) : &box;
        definition.isSensor = collider.trigger;
        definition.friction = moves ? owner->friction : 0.4f;
        definition.restitution = moves ? owner->bounce : 0;
        definition.density = 1;
        definition.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
        collider.fixture = body->CreateFixture(&definition);
        if (moves) Weigh(*owner);
    }
    // With density 1 the fixtures weigh as much as their area. This scales the sum to the body's
    // own mass and the inertia by the same factor: area 4 and mass 2 halve both. It has to run
    // again after each new fixture, because Box2D then recounts from the densities.
    static void Weigh(Body& body) {
        b2MassData mass;
        body.body->ResetMassData();
        body.body->GetMassData(&mass);
        // Without fixtures there is nothing to scale, and the division would be by zero.
        if (mass.mass <= 0) return;
        mass.I *= body.mass / mass.mass;
        mass.mass = body.mass;
        body.body->SetMassData(&mass);
    }
    void Remove(Collider& collider) {
        b2Fixture* fixture = collider.fixture.Take();
        // Remove(Body&) may have cleared it already, together with the body.
        if (!fixture) return;
        b2Body* body = fixture->GetBody();
        body->DestroyFixture(fixture);
        if (!collider.owner) world.DestroyBody(body);
    }

    void Add(Body& body) {
        // Has to be set before the colliders are attached, since Add looks for it in their owner.
        body.body = Make(body.object(), b2_dynamicBody);
        AttachAgain(body);
    }
    void Remove(Body& body) {
        b2Body* gone = body.body.Take();
        if (!gone) return;
        // DestroyBody frees the fixtures too, so the colliders must let go of them first.
        for (b2Fixture* fixture = gone->GetFixtureList(); fixture; fixture = fixture->GetNext())
            reinterpret_cast<Collider*>(fixture->GetUserData().pointer)->fixture = nullptr;
        world.DestroyBody(gone);
        AttachAgain(body);  // without their body, colliders stand still where they are
    }
    void AttachAgain(Body& body) {
        for (Collider* collider : body.object().AllBelow<Collider>())
            if (collider->IsActive()) {
                // Add passes over a collider that still has a fixture, so the old one goes first.
                Remove(*collider);
                Add(*collider);
            }
    }

    void Step(float seconds) {
        if (!world.GetBodyCount()) return;
        for (b2Body* body = world.GetBodyList(); body; body = body->GetNext()) {
            Object& object = ObjectOf(body);
            // A standing body follows its object through this comparison. The limits leave room
            // for rounding between units and metres; the first is a squared distance, so 1e-8
            // means 0.0001 metres.
            b2Vec2 place = Metres(object.Position().XY());
            float angle = object.Angles().z * degree;
            // Moved by code since the last step: it goes there at once.
            if (b2DistanceSquared(place, body->GetPosition()) > 1e-8f || std::abs(angle - body->GetAngle()) > 1e-4f) {
                body->SetTransform(place, angle);
                body->SetAwake(true);
            }
            if (body->GetType() == b2_dynamicBody) body->SetGravityScale(object.Need<Body>().falls ? 1 : 0);
        }
        world.SetGravity(Metres(gravity));
        // 8 rounds for velocities and 3 for positions: more would make stacks firmer and cost more
        // time.
        world.Step(seconds, 8, 3);
        for (b2Body* body = world.GetBodyList(); body; body = body->GetNext()) {
            // Sleeping bodies haven't moved, and kinematic ones take their place from the object.
            if (body->GetType() != b2_dynamicBody || !body->IsAwake()) continue;
            Object& object = ObjectOf(body);
            Vec3 angles = object.Angles();
            angles.z = body->GetAngle() / degree;
            // Box2D knows no depth, so the object keeps its z.
            object.Position(Vec3(Units(body->GetPosition()), object.Position().z));
            object.Angles(angles);
        }
        // Takes the whole list out before anyone is told, so that nothing added meanwhile disturbs
        // this loop.
        for (Meeting& meeting : std::exchange(meetings, {})) {
            auto tell = meeting.trigger ? SceneTree::TellTriggerEntered : SceneTree::TellCollisionEntered;
            if (meeting.first && meeting.second) tell(*meeting.first, *meeting.second);
            // Asked again, since the first call may have destroyed either object.
            if (meeting.first && meeting.second) tell(*meeting.second, *meeting.first);
        }
    }

    // Box2D calls this in the middle of its step, while the world is locked and bodies can't be
    // made or destroyed. So the meeting is just noted. A collider that belongs to a body speaks
    // for the body's object, and one sensor makes the whole meeting a trigger.
    void BeginContact(b2Contact* contact) override {
        auto objectOf = [](b2Fixture* fixture) {
            Collider& collider = *reinterpret_cast<Collider*>(fixture->GetUserData().pointer);
            return collider.owner ? &collider.owner->object() : &collider.object();
        };
        b2Fixture *a = contact->GetFixtureA(), *b = contact->GetFixtureB();
        meetings.push_back({objectOf(a), objectOf(b), a->IsSensor() || b->IsSensor()});
    }
};

void Body::Enabled() { PhysicsWorld::Get().Add(*this); }
void Body::Disabled() { PhysicsWorld::Get().Remove(*this); }
// Without a live body the velocity reads as zero, and the setters below do nothing.
Vec2 Body::Velocity() const { return body ? Units(body->GetLinearVelocity()) : Vec2(); }
void Body::Velocity(Vec2 velocity) {
    if (body) body->SetLinearVelocity(Metres(velocity));
}
// Acts during the next step, after which Box2D clears it; a lasting push has to be repeated before
// each step.
void Body::Push(Vec2 force) {
    if (body) body->ApplyForceToCenter(Metres(force), true);
}
// Changes the velocity at once, by impulse over mass: 200 on mass 2 adds 100 units per second.
void Body::Kick(Vec2 impulse) {
    if (body) body->ApplyLinearImpulseToCenter(Metres(impulse), true);
}
// Goes to Box2D as it is, without the conversion from units that Push and Kick make.
void Body::Twist(float torque) {
    if (body) body->ApplyTorque(torque, true);
}

void Collider::Enabled() { PhysicsWorld::Get().Add(*this); }
void Collider::Disabled() { PhysicsWorld::Get().Remove(*this); }

Vec2 Physics::Gravity() { return gravity; }
// Reaches the world at the start of the next simulation, when Step converts it to metres.
void Physics::Gravity(Vec2 to) { gravity = to; }
void Physics::UnitsPerMetre(float units) { unitsPerMetre = units; }
void Physics::Step(float seconds) { PhysicsWorld::Get().Step(seconds); }
