/*
 * Keeps the tree of places and works out world values only when they are asked for. Setters write
 * local values and mark the place and all below it stale; Matrix later computes them anew, parents
 * first. The same marking enters watched places in a list for each watcher, which EachMoved visits
 * and empties. Attach and Detach do the bare list work, and SetParent adds the checks, the kept
 * world values and the callbacks. In each list of siblings only the first _staying entries count
 * as children or roots.
 */
#include "engine/core/Transform.h"

#include "engine/core/Life.h"
#include "engine/core/Scenes.h"
#include "engine/maths/Maths.h"

namespace engine {

COMPONENT(Transform, FIELD(_position), FIELD(_rotation), FIELD(_scale))

namespace places {

static std::vector<Transform*> moved[8]; // by Watcher

} // namespace places

Transform::~Transform() {
    // Each bit of _listed stands for a list that holds this place: 5 means lists 0 and 2. Entries
    // are set to null, not erased, because EachMoved may be walking the list by index.
    for (int i = 0; _listed >> i; i++)
        if (_listed >> i & 1)
            std::replace(places::moved[i].begin(), places::moved[i].end(), this, static_cast<Transform*>(nullptr));
}

// ---- world values

void Transform::MarkStale() {
    // Below a stale place all is stale already, because Matrix refreshes the parents before the
    // child. So the walk can end here, and many writes in a row cost little.
    if (_stale) return;
    _stale = true;
    // Only the watchers whose list lacks this place: with _watchers 3 and _listed 1, news is 2 and
    // only list 1 gets it.
    if (uint8_t news = _watchers & ~_listed) {
        for (int i = 0; news >> i; i++)
            if (news >> i & 1) places::moved[i].push_back(this);
        _listed |= news;
    }
    for (Transform* child : _children) child->MarkStale();
}

void Transform::Changed() {
    MarkStale();
    OnMoved();
}

const Mat4& Transform::Matrix() const {
    if (!_stale) return _world;
    Mat4 local = Mat4::Place(LocalPoint(), _rotation, _scale);
    if (_parent) {
        _world = _parent->Matrix() * local;
        // The parent's rotation can be read directly, since the call to its Matrix has just
        // refreshed it.
        _worldRotation = _parent->_worldRotation * _rotation;
    } else {
        _world = local;
        _worldRotation = _rotation;
    }
    _stale = false;
    return _world;
}

Quat Transform::Rotation() const {
    (void)Matrix();
    return _worldRotation;
}

// Turning the axes of the matrix back leaves the scale on the diagonal. With scale (2, 1, 1) and a
// quarter turn about z, the first axis is (0, 2, 0) and turns back to (2, 0, 0), so x is 2. Unlike
// a length, this keeps the sign.
Vec3 Transform::WorldScale() const {
    const Mat4& world = Matrix();
    Quat back = _worldRotation.Inverse();
    return {(back * world[0].XYZ()).x, (back * world[1].XYZ()).y, (back * world[2].XYZ()).z};
}

Vec3 Transform::ToLocal(Vec3 point) const { return InverseMatrix().Point(point); }

void Transform::SetLocalPosition(Vec3 position) {
    MoveTo(position);
    Changed();
}
void Transform::SetLocalRotation(Quat rotation) {
    _rotation = rotation;
    Changed();
}
void Transform::SetLocalScale(Vec3 scale) {
    _scale = scale;
    Changed();
}
void Transform::SetPosition(Vec3 world) { SetLocalPosition(_parent ? _parent->ToLocal(world) : world); }
void Transform::SetRotation(Quat world) {
    SetLocalRotation(_parent ? (_parent->Rotation().Inverse() * world).Normalized() : world);
}
void Transform::SetPositionAndRotation(Vec3 position, Quat rotation) {
    // Written without a notice; SetRotation then marks the place and calls OnMoved once for both.
    MoveTo(_parent ? _parent->ToLocal(position) : position);
    SetRotation(rotation);
}
void Transform::SetForward(Vec3 direction) { LookAt(Position() + direction); }

void Transform::Move(Vec3 by, Space space) { SetPosition(Position() + (space == World ? by : Rotation() * by)); }
void Transform::Turn(Vec3 degrees, Space space) {
    // A local turn is multiplied on the right, a world turn on the left. Normalizing keeps
    // rounding errors from growing over many turns.
    if (space == Local)
        SetLocalRotation((_rotation * Quat::Euler(degrees)).Normalized());
    else
        SetRotation((Quat::Euler(degrees) * Rotation()).Normalized());
}
void Transform::LookAt(Vec3 point, Vec3 up) {
    Vec3 direction = point - Position();
    // Within a millionth of a unit there is no usable direction, and the rotation stays as it is.
    if (direction.LengthSquared() > 1e-12f) SetRotation(LookRotation(direction, up));
}
void Transform::RotateAround(Vec3 point, Vec3 axis, float degrees) {
    Quat turn = Quat::About(axis, degrees);
    // Turns the offset from the point and the place itself alike: from (1, 0, 0), half a turn
    // about y through the origin leads to (-1, 0, 0).
    SetPositionAndRotation(point + turn * (Position() - point), (turn * Rotation()).Normalized());
}

// ---- who moved

void Transform::Watch(Watcher watcher) {
    int i = static_cast<int>(watcher);
    _watchers |= static_cast<uint8_t>(1 << i);
    if (_listed >> i & 1) return;
    _listed |= static_cast<uint8_t>(1 << i);
    // Listed at once, so that a new watcher is shown the place before it has ever moved.
    places::moved[i].push_back(this);
}
// An entry that is already in the list stays there; EachMoved skips it by this bit.
void Transform::Unwatch(Watcher watcher) { _watchers &= static_cast<uint8_t>(~(1 << static_cast<int>(watcher))); }

void Transform::EachMoved(Watcher watcher, const std::function<void(Transform&)>& visit) {
    int i = static_cast<int>(watcher);
    auto mask = static_cast<uint8_t>(1 << i);
    std::vector<Transform*>& moved = places::moved[i];
    // By index and with the size read anew, because a visit may move places and so lengthen this
    // list. Those are visited in the same call, so a visit must not move its own place every time,
    // or the loop never ends.
    for (size_t at = 0; at < moved.size(); at++) {
        Transform* place = moved[at];
        if (!place) continue;
        // Cleared before the visit, so that a move during it enters the place again.
        place->_listed &= static_cast<uint8_t>(~mask);
        if (!(place->_watchers & mask) || place->IsDestroyed()) continue;
        (void)place->Matrix(); // fresh again, so that the next move is noticed
        visit(*place);
    }
    moved.clear();
}

// ---- the hierarchy

std::vector<Transform*>& Transform::Siblings(size_t*& staying) const {
    if (_parent) {
        staying = &_parent->_staying;
        return _parent->_children;
    }
    if (Scene* scene = Owner()._scene) {
        staying = &scene->_staying;
        return scene->_roots;
    }
    static std::vector<Transform*> none; // a template's root
    static size_t noneStaying = 0;
    staying = &noneStaying;
    return none;
}

void Transform::Attach(Transform* parent, size_t index) {
    _parent = parent;
    size_t* staying = nullptr;
    std::vector<Transform*>& siblings = Siblings(staying);
    // Siblings gave the shared empty list, which has to stay empty. A root therefore needs its
    // _scene set before it is attached.
    if (!parent && !Owner()._scene) return;
    // SIZE_MAX means last of those that count: with 3 of 5 staying it goes in at 3, ahead of the
    // other two.
    siblings.insert(siblings.begin() + static_cast<ptrdiff_t>(std::min(index, *staying)), this);
    ++*staying;
}

void Transform::Detach() {
    size_t* staying = nullptr;
    std::vector<Transform*>& siblings = Siblings(staying);
    auto at = std::find(siblings.begin(), siblings.end(), this);
    if (at != siblings.end()) {
        // Entries behind the first _staying were not counted, so removing one leaves the count
        // alone.
        if (static_cast<size_t>(at - siblings.begin()) < *staying) --*staying;
        siblings.erase(at);
    }
    // Cleared last, since Siblings finds the list through the parent or the scene.
    _parent = nullptr;
    Owner()._scene = nullptr;
}

void Transform::SetParent(Ref<Transform> to, Keep keep) {
    Transform* parent = to.TryGet();
    if (parent == _parent) return;
    // IsBelow is true for the place itself too, so this rules out every cycle.
    if (parent && parent->IsBelow(*this)) throw Error(fmt::format("{} cannot be put below itself", Owner().Path()));
    Object& owner = Owner();
    // Both must be templates or both live. With no parent only a live object passes, as it becomes
    // a root of the active scene.
    if (owner._stored != (parent && parent->Owner()._stored) && (parent || owner._stored))
        throw Error(fmt::format("{}: templates and live objects cannot be mixed; copy the template", owner.Path()));
    if (owner._leaving) return;
    Vec3 position, scale;
    Quat rotation;
    // Read before Detach, while the old parent still counts.
    if (keep == KeepWorld) position = Position(), rotation = Rotation(), scale = WorldScale();
    Transform* before = _parent;
    Detach();
    // The active scene, even if the object was in another one before.
    if (!parent) owner._scene = &Scenes::Active();
    Attach(parent, SIZE_MAX);
    _stale = false; // says it anew to those who watch
    MarkStale();
    if (keep == KeepWorld) {
        Vec3 above = parent ? parent->WorldScale() : Vec3(1);
        // A world scale of 6 below a parent of 2 gives 3. Where the parent's scale is 0 no
        // quotient exists, and the world value is used as it is.
        auto divide = [](float a, float b) { return std::abs(b) > 1e-12f ? a / b : a; };
        _scale = {divide(scale.x, above.x), divide(scale.y, above.y), divide(scale.z, above.z)};
        SetPositionAndRotation(position, rotation);
    }
    // Callbacks start only when the tree and the placement are complete.
    OnParentChanged();
    if (before) before->OnChildrenChanged();
    if (parent) parent->OnChildrenChanged();
    // A root depends on its own switch alone, a child also on its parent. Wake and Sleep are
    // called only if the outcome differs from before.
    bool on = owner._active && (!parent || parent->Owner()._activeInHierarchy);
    if (on && !owner._activeInHierarchy)
        Life::Wake(owner);
    else if (!on && owner._activeInHierarchy)
        Life::Sleep(owner);
}

Transform& Transform::Root() const {
    const Transform* root = this;
    while (root->_parent) root = root->_parent;
    return const_cast<Transform&>(*root);
}

bool Transform::IsBelow(const Transform& other) const {
    for (const Transform* place = this; place; place = place->_parent)
        if (place == &other) return true;
    return false;
}

Transform& Transform::Child(int index) const {
    // A negative index becomes a huge number in this cast, so one comparison catches both ends.
    if (static_cast<size_t>(index) >= _staying) ::detail::ThrowRange("children", index, static_cast<int64_t>(_staying));
    return *_children[static_cast<size_t>(index)];
}

int Transform::SiblingIndex() const {
    size_t* staying = nullptr;
    std::vector<Transform*>& siblings = Siblings(staying);
    auto at = std::find(siblings.begin(), siblings.end(), this);
    // A template's root is in no list and gets 0.
    return at == siblings.end() ? 0 : static_cast<int>(at - siblings.begin());
}

void Transform::SetSiblingIndex(int index) {
    size_t* staying = nullptr;
    std::vector<Transform*>& siblings = Siblings(staying);
    auto at = std::find(siblings.begin(), siblings.begin() + static_cast<ptrdiff_t>(*staying), this);
    if (at == siblings.begin() + static_cast<ptrdiff_t>(*staying)) return;
    // The place was found, so at least one entry is staying and the upper bound is not negative.
    auto to = siblings.begin() + std::clamp(index, 0, static_cast<int>(*staying) - 1);
    if (at == to) return;
    // Rotating keeps the order of the others: in A, B, C, D, moving A to 2 gives B, C, A, D, and
    // moving D to 1 gives A, D, B, C.
    if (at < to)
        std::rotate(at, at + 1, to + 1);
    else
        std::rotate(to, at, at + 1);
    OnParentChanged();
    if (_parent) _parent->OnChildrenChanged();
}

void Transform::TakeOver(Transform& old) {
    size_t* staying = nullptr;
    std::vector<Transform*>& siblings = old.Siblings(staying);
    // Takes the very slot of the old one, so order and count stay as they are. This must come
    // before old._parent is cleared, which Siblings needs.
    std::replace(siblings.begin(), siblings.end(), &old, this);
    _parent = old._parent;
    _children = std::move(old._children);
    _staying = std::exchange(old._staying, 0);
    for (Transform* child : _children) child->_parent = this;
    old._children.clear();
    old._parent = nullptr;
    _rotation = old._rotation;
    _scale = old._scale;
    _watchers = old._watchers;
    _stale = false; // so that the first write reaches children and watchers
}

// ---- templates

bool Transform::ReadPlacement(std::string_view name, std::string_view text) {
    if (name == "pos")
        MoveTo(TextForm<Vec3>::Read(text));
    else if (name == "rot")
        _rotation = TextForm<Quat>::Read(text);
    else if (name == "scale")
        _scale = TextForm<Vec3>::Read(text);
    else
        return false;
    // Not Changed, so reading a placement does not call OnMoved.
    MarkStale();
    return true;
}

const Class& Transform::ChildPlaceClass() const { return Class::Of<Transform>(); }

} // namespace engine
