// Solver3D on Bullet. The only file that sees Bullet's headers, and loaded only by games with 3D physics.
#include "runtime/physics3d/Solver3D.h"

#include <btBulletDynamicsCommon.h>

namespace {
btVector3 ToBullet(Vec3 v) { return {v.x, v.y, v.z}; }
Vec3 FromBullet(const btVector3& v) { return {v.x(), v.y(), v.z()}; }
btTransform ToBullet(const Pose3D& pose) {
    const Quat q = pose.rotation;
    return btTransform(btQuaternion(q.x, q.y, q.z, q.w), ToBullet(pose.position));
}
Pose3D FromBullet(const btTransform& pose) {
    const btQuaternion q = pose.getRotation();
    return {FromBullet(pose.getOrigin()), {q.x(), q.y(), q.z(), q.w()}};
}

// Only x of a sphere's half size counts, and whatever is neither sphere nor box becomes the plane
// through its own origin facing +y, solid below.
std::unique_ptr<btCollisionShape> MakeShape(const Shape3D& shape) {
    if (shape.kind == Shape3D::Sphere) return std::make_unique<btSphereShape>(shape.halfSize.x);
    if (shape.kind == Shape3D::Box) return std::make_unique<btBoxShape>(ToBullet(shape.halfSize));
    return std::make_unique<btStaticPlaneShape>(btVector3(0, 1, 0), 0);
}

// A Bullet body bound to one Rigid3D: Read copies the caller's state in before a step and Write
// copies the result back. It keeps a reference to the data, which must therefore outlive it. Its
// shapes are built once, in the constructor, so a change of shape needs a new body.
class BulletBody : public btRigidBody {
public:
    explicit BulletBody(Rigid3D& data) : btRigidBody(0, nullptr, nullptr), data(data) {
        // One shape per fixture and in the same order, because FixtureAt uses Bullet's child index
        // as an index into the fixtures. There must be at least one fixture, as the first is read
        // below.
        for (const Fixture3D& fixture : data.fixtures) shapes_.push_back(MakeShape(fixture.shape));
        // A compound allocates whenever it nears another, and most bodies need none.
        const Pose3D& first = data.fixtures[0].shape.pose;
        // A bare shape has no offset from its body, so it must sit exactly at the origin and
        // unturned. A w of -1 is no rotation either, hence the absolute value.
        if (shapes_.size() == 1 && first.position == Vec3() && std::abs(first.rotation.w) == 1) {
            setCollisionShape(shapes_[0].get());
        } else {
            compound_ = std::make_unique<btCompoundShape>();
            for (std::size_t i = 0; i < shapes_.size(); ++i)
                compound_->addChildShape(ToBullet(data.fixtures[i].shape.pose), shapes_[i].get());
            setCollisionShape(compound_.get());
        }
        setActivationState(DISABLE_DEACTIVATION);
        Read();
    }

    void Read() {
        // The order matters. Mass 0 makes Bullet mark the body as static, which the next line
        // replaces by kinematic. The force is scaled by the free axes when applied, and setting
        // the pose also updates the world inertia from the new mass properties.
        setMassProps(data.mass, ToBullet(data.inertia));
        setCollisionFlags(data.mass > 0 ? 0 : CF_KINEMATIC_OBJECT);
        setLinearFactor(ToBullet(data.freeAxes));
        setAngularFactor(ToBullet(data.freeSpinAxes));
        setLinearVelocity(ToBullet(data.velocity));
        setAngularVelocity(ToBullet(data.spin));
        setCenterOfMassTransform(ToBullet(data.pose));
        // Forces add up in Bullet until stepSimulation clears them at its end, so they are given
        // anew for each step.
        applyCentralForce(ToBullet(data.force));
        applyTorque(ToBullet(data.torque));
    }
    void Write() {
        // Without mass the pose and velocity belong to the caller, and the solver has nothing to
        // add.
        if (data.mass == 0) return;
        data.pose = FromBullet(getWorldTransform());
        data.velocity = FromBullet(getLinearVelocity());
        data.spin = FromBullet(getAngularVelocity());
    }
    // Without a compound there is just one fixture, and the index that Bullet gives names no
    // child, so it is ignored.
    const Fixture3D& FixtureAt(int index) const { return data.fixtures[compound_ ? std::size_t(index) : 0]; }

    Rigid3D& data;

private:
    // Bullet holds plain pointers to these, so they have to live as long as the body.
    std::vector<std::unique_ptr<btCollisionShape>> shapes_;
    std::unique_ptr<btCompoundShape> compound_;
};

// Bullet skips pairs of which neither is dynamic; here they report contacts like all others.
struct Dispatcher : btCollisionDispatcher {
    using btCollisionDispatcher::btCollisionDispatcher;
    bool needsCollision(const btCollisionObject*, const btCollisionObject*) override { return true; }
};

class BulletWorld : public btDiscreteDynamicsWorld {
public:
    using btDiscreteDynamicsWorld::btDiscreteDynamicsWorld;

    // Not owned. Step sets it before each stepSimulation, during which Report appends to it.
    std::vector<ContactPoint3D>* points = nullptr;

private:
    // Kinematic bodies come with their velocity; Bullet would guess it from their last pose.
    void saveKinematicState(btScalar) override {}

    // Between the narrow phase and the solver: reports each point, and keeps only those that push.
    void performDiscreteCollisionDetection() override {
        btDiscreteDynamicsWorld::performDiscreteCollisionDetection();
        for (int i = 0; i < getDispatcher()->getNumManifolds(); ++i) {
            btPersistentManifold& manifold = *getDispatcher()->getManifoldByIndexInternal(i);
            // Counts down because removeContactPoint fills the gap with the last point, which by
            // then has already been reported.
            for (int k = manifold.getNumContacts(); k-- > 0;)
                if (!Report(manifold, manifold.getContactPoint(k))) manifold.removeContactPoint(k);
        }
    }

    // Returns whether the solver may keep the point. Triggers and pairs without any mass are thus
    // written down but push nothing.
    bool Report(const btPersistentManifold& manifold, btManifoldPoint& point) {
        const auto& bodyA = static_cast<const BulletBody&>(*manifold.getBody0());
        const auto& bodyB = static_cast<const BulletBody&>(*manifold.getBody1());
        const Fixture3D &a = bodyA.FixtureAt(point.m_index0), &b = bodyB.FixtureAt(point.m_index1);
        // Each layer is a single bit, and both sides must agree: if a accepts b but b does not
        // accept a, the point is dropped unreported.
        if (!(a.collidesWith & b.layer) || !(b.collidesWith & a.layer)) return false;
        // The solver also holds on to points that are a hair apart, so that resting contacts last.
        const bool pushes = !a.isTrigger && !b.isTrigger && bodyA.data.mass + bodyB.data.mass > 0;
        // A ball resting 0.01 above the ground is still reported, while a trigger 0.01 away is
        // not: its distance has to be 0 or less.
        if (pushes || point.getDistance() <= 0)
            points->push_back({a.collider, b.collider, FromBullet(point.getPositionWorldOnB()),
                               FromBullet(point.m_normalWorldOnB), bodyB.data.velocity - bodyA.data.velocity,
                               point.getDistance()});
        // Set per point, since the fixtures of one body may differ. Bounces of 0 and 0.8 give 0.8,
        // frictions of 0.4 and 0.9 give 0.6.
        point.m_combinedRestitution = std::max(a.bounce, b.bounce);
        point.m_combinedFriction = std::sqrt(a.friction * b.friction);
        return pushes;
    }
};

// Bullet allocates both pools when the configuration is built and turns to the heap once they are
// full, so 512 bounds the memory taken up front, not the number of contacts.
btDefaultCollisionConstructionInfo SmallPools() {
    btDefaultCollisionConstructionInfo pools;
    pools.m_defaultMaxPersistentManifoldPoolSize = pools.m_defaultMaxCollisionAlgorithmPoolSize = 512;
    return pools;
}

class BulletSolver : public Solver3D {
public:
    BulletSolver() {
        world_.setGravity({0, 0, 0}); // each body brings its weight as a force
        // Overlaps are pushed apart without speeding anything up.
        world_.getSolverInfo().m_splitImpulsePenetrationThreshold = 0;
    }

    void Step(const std::vector<Rigid3D*>& bodies, float seconds, float bounceThreshold,
              std::vector<ContactPoint3D>& points) override {
        for (Rigid3D* body : bodies) {
            // Shapes are built in the constructor of BulletBody, so a reshaped body is taken out
            // here and added again below from its new fixtures. Remove does nothing to a body that
            // was not in yet.
            if (body->isReshaped) Remove(*body);
            body->isReshaped = false;
            if (body->inSolver)
                static_cast<BulletBody*>(body->inSolver)->Read();
            else if (!body->fixtures.empty())
                Add(*body);
        }
        world_.getSolverInfo().m_restitutionVelocityThreshold = bounceThreshold;
        world_.points = &points;
        // With 0 substeps Bullet advances once by exactly these seconds, instead of dividing them
        // into its own fixed steps.
        world_.stepSimulation(seconds, 0);
        for (Rigid3D* body : bodies)
            if (body->inSolver) static_cast<BulletBody*>(body->inSolver)->Write();
    }

    void Remove(Rigid3D& body) override {
        // Takes back the ownership that Add gave to inSolver. The body is deleted at the end of
        // the scope, after the world has let go of it.
        const std::unique_ptr<BulletBody> own(static_cast<BulletBody*>(body.inSolver));
        if (own) world_.removeRigidBody(own.get());
        body.inSolver = nullptr;
    }

private:
    void Add(Rigid3D& body) {
        auto* own = new BulletBody(body);
        // The groups are given by hand because Bullet would otherwise file bodies without mass as
        // static and skip their pairs in the broad phase. Layers are judged later, in Report.
        world_.addRigidBody(own, btBroadphaseProxy::DefaultFilter, btBroadphaseProxy::AllFilter);
        body.inSolver = own;
    }

    btDefaultCollisionConfiguration configuration_{SmallPools()};
    Dispatcher dispatcher_{&configuration_};
    btDbvtBroadphase broadPhase_;
    btSequentialImpulseConstraintSolver solver_;
    // Declared last, as it points to the four members above: it is built after them and destroyed
    // before them.
    BulletWorld world_{&dispatcher_, &broadPhase_, &solver_, &configuration_};
};
} // namespace

// C linkage keeps the name plain, so that dlsym finds it. The caller owns the result.
extern "C" Solver3D* MakeSolver3D() { return new BulletSolver; }
