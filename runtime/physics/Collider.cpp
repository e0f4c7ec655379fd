/*
 * Turns the fields of colliders into outlines and keeps the solver's fixtures in step with them.
 * Sync compares pose version and settings with those of its last run and, on a difference, looks
 * for the body above, picks the host that carries the fixtures and then reshapes, resurfaces or
 * refilters what has changed. The host is the body's or a static one that the collider has to
 * itself, and Leave gives up either. Contains and Bounds take the same cached outline through the
 * object's transform and need no solver.
 */
#include "runtime/physics/Collider.h"

#include "runtime/object/Describe.h"
#include "runtime/physics/Simulation.h"

// Far beyond any game, and well before the solver's floats overflow.
static std::string_view Absurdity(const Collider& collider) {
    const Rect bounds = collider.Bounds();
    const bool isSane = bounds.min.Length() < 1e5f && bounds.size.Length() < 1e5f;
    return isSane ? "" : "it reaches further than 100000 units";
}

DESCRIBE(Collider, Component) {
    FIELDS(isTrigger, offset, bounce, friction, collidesWith);
    type.Refuses<Absurdity>();
}
DESCRIBE(BoxCollider, Collider) { FIELDS(size); }
DESCRIBE(CircleCollider, Collider) { FIELDS(radius); }
DESCRIBE(CapsuleCollider, Collider) { FIELDS(size); }
DESCRIBE(PolygonCollider, Collider) { FIELDS(points); }
DESCRIBE(EdgeCollider, Collider) { FIELDS(points); }

// ---- Shapes ----

void BoxCollider::MakeOutline(Outline& outline) const { outline.AddBox({}, size); }
void CircleCollider::MakeOutline(Outline& outline) const { outline.AddCircle({}, radius); }

void CapsuleCollider::MakeOutline(Outline& outline) const {
    // With the default size (0.5, 1) the radius is 0.25 and end is (0, 0.25): two circles at y
    // -0.25 and 0.25, joined by a box of 0.5 by 0.5. A square size gives a box without height, for
    // which Shape makes no fixture.
    const float radius = std::min(size.x, size.y) / 2;
    const Vec2 end = size / 2 - Vec2(radius, radius);
    outline.AddCircle(-end, radius);
    outline.AddCircle(end, radius);
    outline.AddBox({}, size.x > size.y ? Vec2(2 * end.x, size.y) : Vec2(size.x, 2 * end.y));
}

static Vec2 FingerprintOf(const std::vector<Vec2>& points) {
    Vec2 sum(float(points.size()), 0);
    float weight = 1;
    // Weights of 1.618, 2.236, 2.854 and so on make the order of the points count, and their
    // number is in the sum from the start. The default triangle gives (3.309, -0.5).
    for (const Vec2 point : points) sum += point * (weight += 0.618f);
    return sum;
}

void PolygonCollider::MakeOutline(Outline& outline) const { outline.AddPolygon(points); }
Vec2 PolygonCollider::Fingerprint() const { return FingerprintOf(points); }

void EdgeCollider::MakeOutline(Outline& outline) const {
    // Starts at the second point, so fewer than two points give no line.
    for (std::size_t i = 1; i < points.size(); ++i) outline.AddLine(points[i - 1], points[i]);
}
Vec2 EdgeCollider::Fingerprint() const { return FingerprintOf(points); }

const Outline& Collider::CurrentOutline() const {
    const Vec2 fingerprint = Fingerprint();
    // An empty cache counts as out of date, which brings about the first build even if fingerprint
    // and offset equal their defaults. The reference returned is to the cache itself, so a later
    // rebuild changes what the caller sees.
    if (outline_.pieces.empty() || !IsSame(fingerprint, outlineFingerprint_) ||
        !IsSame(offset, outlineOffset_)) {
        outline_.pieces.clear();
        MakeOutline(outline_);
        for (OutlinePiece& piece : outline_.pieces)
            for (Vec2& point : piece.points) point += offset;
        outlineFingerprint_ = fingerprint;
        outlineOffset_ = offset;
    }
    return outline_;
}

// A circle stays one: it grows by the longer axis.
static float GrownRadius(float radius, Vec2 x, Vec2 y) { return radius * std::max(x.Length(), y.Length()); }

bool Collider::Contains(Vec2 worldPoint) const {
    const Affine& toWorld = object.ToWorld();
    for (const OutlinePiece& piece : CurrentOutline().pieces) {
        const auto corner = [&](int i) { return toWorld.Point(piece.points[std::size_t(i)]).xy(); };
        if (piece.count == 1) {
            const float radius = GrownRadius(piece.radius, toWorld.x.xy(), toWorld.y.xy());
            if ((worldPoint - corner(0)).SquaredLength() <= radius * radius) return true;
        }
        if (piece.count < 3) continue;
        int left = 0, right = 0; // a mirrored polygon runs the other way round
        for (int i = 0; i < piece.count; ++i) {
            const Vec2 from = corner(i), to = corner((i + 1) % piece.count);
            // Positive to the left of the side, negative to the right; zero, on the side itself,
            // counts for both. A point on one side of a box gets 4 and 1 and is inside. A box
            // squeezed to a line gives 4 and 4 there, which the comparison below turns away.
            const float side = Cross(to - from, worldPoint - from);
            left += side >= 0;
            right += side <= 0;
        }
        if ((left == piece.count) != (right == piece.count)) return true;
    }
    return false;
}

Rect Collider::Bounds() const {
    const Affine& toWorld = object.ToWorld();
    // Starts inside out, so that the first point sets both corners. Without a point it stays so,
    // which the last line recognizes.
    Vec2 min(1e30f, 1e30f), max = -min;
    for (const OutlinePiece& piece : CurrentOutline().pieces)
        for (const Vec2 point : piece.Points()) {
            const Vec2 at = toWorld.Point(point).xy();
            const float radius = GrownRadius(piece.radius, toWorld.x.xy(), toWorld.y.xy());
            min = {std::min(min.x, at.x - radius), std::min(min.y, at.y - radius)};
            max = {std::max(max.x, at.x + radius), std::max(max.y, at.y + radius)};
        }
    return min.x > max.x ? Rect{toWorld.origin.xy(), {}} : Rect{min, max - min};
}

// ---- Taking part ----

void Collider::OnEnabled() {
    Simulation& simulation = *physics->simulation_;
    simulation.IdOf(*this);
    simulation.colliders.push_back(this);
    settings_ = {};
    // One behind the current version, so that the next Sync can't take its early way out.
    stamp_ = object.PoseVersion() - 1;
}

void Collider::OnDisabled() {
    Simulation& simulation = *physics->simulation_;
    std::erase(simulation.colliders, this);
    Leave(simulation);
}

void Collider::OnDestroyed() {
    if (id_ == 0) return;
    std::erase_if(physics->simulation_->ignored, [&](std::uint64_t pair) {
        return std::uint32_t(pair) == id_ || std::uint32_t(pair >> 32) == id_;
    });
}

void Collider::Leave(Simulation& simulation) {
    // Comes first, because an ending that is gathered here still reads host_ and shapes_ for its
    // impact.
    simulation.contacts.Forget(*this);
    // The body's host may carry shapes of other colliders too, so just the own ones go, and the
    // mass has to be worked out again. A host of its own takes its fixtures with it.
    if (host_ && body_) {
        for (b2Fixture* shape : shapes_)
            if (shape) host_->DestroyFixture(shape);
        body_->massIsStale_ = true;
    } else if (host_) {
        simulation.world.DestroyBody(host_);
    }
    shapes_.clear();
    host_ = nullptr;
    body_ = nullptr;
}

bool Collider::Frame::IsLike(const Frame& other) const {
    const auto isNear = [](Vec2 a, Vec2 b) {
        return std::abs(a.x - b.x) < 1e-4f && std::abs(a.y - b.y) < 1e-4f;
    };
    // frame_ is replaced only when Shape runs, so small changes are measured from the last shaped
    // frame, and a slow drift still gets through once it adds up to 0.0001.
    return isNear(x, other.x) && isNear(y, other.y) && isNear(origin, other.origin);
}

void Collider::Sync(Simulation& simulation, bool regroup) {
    // What physics itself writes to the object changes nothing here.
    const unsigned stamp =
        object.PoseVersion() - (body_ && &body_->object == &object ? body_->ownWrites_ : 0);
    const Settings settings = {Fingerprint(), offset,         bounce,   friction,
                               collidesWith,  object.Layer(), isTrigger};
    if (stamp == stamp_ && !regroup && settings == settings_) return;

    Body* body = Body::Above(object);
    const bool takesPart = !body || body->solver_;
    // A fixture gets its sensor flag when it is made, and a pair its isTrigger likewise, so a
    // change of isTrigger means starting afresh, just as a change of body does.
    if (host_ && (body != body_ || !takesPart || isTrigger != settings_.isTrigger)) Leave(simulation);
    if (!takesPart) return;

    // The direction of the body's own x axis; what it moves with is turned back by it.
    const Object& carrier = body ? body->object : object;
    const Vec2 right = Body::DirectionOf(carrier);
    const Affine& toWorld = object.ToWorld();
    const Vec2 place = toWorld.origin.xy();
    // One infinite or NaN summand spoils the sum, so a single test will do. The solver then keeps
    // the last pose it had.
    if (!std::isfinite(place.x + place.y + toWorld.x.x + toWorld.y.y)) return;

    bool isMoved = !host_;
    if (!host_) {
        body_ = body;
        host_ = body ? body->solver_ : &simulation.MakeStatic();
        settings_ = {};
    }
    if (!body) {
        // Without a body the host follows the object's place and angle, and frame has a zero
        // origin and an unturned x axis. Moving or turning the object therefore leaves the
        // fixtures as they are, while a new scale reshapes them.
        const float angle = std::atan2(right.y, right.x);
        if (!IsSame(place, FromSolver(host_->GetPosition())) || angle != host_->GetAngle()) {
            Simulation::WakeAround(*host_);
            host_->SetTransform(ToSolver(place), angle);
            isMoved = true;
        }
    }
    // Turns by minus the carrier's angle: for a carrier at 90 degrees right is (0, 1), and (0, 2)
    // becomes (2, 0). Scale is not taken out, so the fixtures grow with it.
    const auto turnedBack = [right](Vec2 v) { return Vec2(Dot(right, v), Cross(right, v)); };
    const Frame frame = {turnedBack(toWorld.x.xy()), turnedBack(toWorld.y.xy()),
                         turnedBack(place - carrier.Position().xy())};
    const bool isReshaped = settings.fingerprint != settings_.fingerprint ||
                            settings.offset != settings_.offset || shapes_.empty() || !frame.IsLike(frame_);
    const bool isResurfaced = settings.bounce != settings_.bounce || settings.friction != settings_.friction;
    const bool isRefiltered =
        settings.collidesWith != settings_.collidesWith || settings.layer != settings_.layer;
    settings_ = settings;
    // Worked out again, since body_ may be another than at the top, and with it the writes to
    // leave out.
    stamp_ = object.PoseVersion() - (body_ && &body_->object == &object ? body_->ownWrites_ : 0);
    if (isReshaped) Shape(frame);
    if (isResurfaced) {
        for (b2Fixture* shape : shapes_) {
            if (!shape) continue;
            shape->SetRestitution(bounce);
            shape->SetFriction(friction);
        }
        // The solver mixes friction and restitution when a contact is made and keeps the result,
        // so contacts that already exist have to be told.
        for (b2ContactEdge* edge = host_->GetContactList(); edge; edge = edge->next) {
            edge->contact->ResetRestitution();
            edge->contact->ResetFriction();
        }
    }
    if (isRefiltered) Refilter(simulation);
    if (isMoved || isReshaped) simulation.contacts.Moved(*this);
}

// Whom it meets has changed.
void Collider::Refilter(Simulation& simulation) {
    if (!host_) return;
    for (b2Fixture* shape : shapes_)
        if (shape) shape->Refilter();
    simulation.contacts.Moved(*this);
}

// Shapes that only change their size are changed in place, so that their contacts live on.
void Collider::Shape(const Frame& frame) {
    frame_ = frame;
    Simulation::WakeAround(*host_);
    const std::vector<OutlinePiece>& pieces = CurrentOutline().pieces;
    for (std::size_t i = pieces.size(); i < shapes_.size(); ++i)
        if (shapes_[i]) host_->DestroyFixture(shapes_[i]);
    shapes_.resize(pieces.size());

    for (std::size_t i = 0; i < pieces.size(); ++i) {
        const OutlinePiece& piece = pieces[i];
        b2CircleShape circle;
        b2EdgeShape edge;
        b2PolygonShape polygon;
        const b2Shape* wanted = nullptr;
        b2Vec2 corners[OutlinePiece::maxPoints];
        int count = 0;
        float area = 0;
        for (const Vec2 point : piece.Points()) {
            const b2Vec2 corner = ToSolver(frame.Point(point));
            if (count > 0 && b2Distance(corner, corners[count - 1]) < SHORTEST_SIDE) continue;
            corners[count++] = corner;
        }
        if (count > 2 && b2Distance(corners[0], corners[count - 1]) < SHORTEST_SIDE) --count;
        // From a corner, since far from the body rounding would give a line an area.
        float reach = 0;
        // A fan of triangles: for corners (0, 0), (2, 0), (2, 1), (0, 1) the parts are 0, 1 and 1,
        // and reach is 5, the longest distance squared. The area is later held against reach, so a
        // strip 10 long must be thicker than about 0.0001.
        for (int k = 1; k < count; ++k) {
            const b2Vec2 side = corners[k] - corners[0];
            reach = std::max(reach, side.LengthSquared());
            area += b2Cross(corners[k - 1] - corners[0], side) / 2;
        }

        if (piece.count == 1) {
            circle.m_p = corners[0];
            circle.m_radius = GrownRadius(piece.radius, frame.x, frame.y);
            if (circle.m_radius >= SHORTEST_SIDE) wanted = &circle;
        } else if (piece.count == 2 && count == 2) {
            edge.SetTwoSided(corners[0], corners[1]);
            wanted = &edge;
        } else if (count > 2 && std::abs(area) > std::max(SHORTEST_SIDE * SHORTEST_SIDE, 1e-5f * reach)) {
            // Set builds the hull itself, so the corners of a mirrored outline, whose area has the
            // other sign, may stay in their order.
            polygon.Set(corners, count);
            wanted = &polygon;
        }

        b2Fixture*& shape = shapes_[i];
        // What is changed in place keeps its surface and sensor flag; Sync sees to the first by
        // itself and to the second through Leave.
        if (shape && wanted && shape->GetType() == wanted->GetType() &&
            (wanted != &polygon ||
             static_cast<b2PolygonShape*>(shape->GetShape())->m_count == polygon.m_count)) {
            if (wanted == &circle) *static_cast<b2CircleShape*>(shape->GetShape()) = circle;
            if (wanted == &edge) *static_cast<b2EdgeShape*>(shape->GetShape()) = edge;
            if (wanted == &polygon) *static_cast<b2PolygonShape*>(shape->GetShape()) = polygon;
            continue;
        }
        if (shape) host_->DestroyFixture(shape);
        shape = nullptr;
        if (!wanted) continue;
        b2FixtureDef definition;
        definition.shape = wanted;
        definition.isSensor = isTrigger;
        definition.restitution = bounce;
        definition.friction = friction;
        definition.userData.pointer = reinterpret_cast<std::uintptr_t>(this);
        shape = host_->CreateFixture(&definition);
    }
    // Makes the solver look at the new sizes.
    host_->SetTransform(host_->GetPosition(), host_->GetAngle());
    if (body_) body_->massIsStale_ = true;
}
