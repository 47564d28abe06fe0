// Where an object is: position, rotation, scale, and its parent and children. World values follow at once from what was
// written. In the interface its subclass UiTransform takes this place: it overrides `LocalPoint` and `MoveTo`, since
// its position follows from anchors.
#pragma once

#include "engine/core/Object.h"

#include <span>

namespace engine {

enum Keep { KeepWorld, KeepLocal };
enum Space { World, Local };

// Who wants to know which objects moved: see `Transform::Watch`.
enum class Watcher : uint8_t { Physics, Interface, Render, Sound };

class Transform : public Component {
public:
    Vec3 Position() const { return Matrix()[3].XYZ(); }
    Quat Rotation() const;
    Vec3 Euler() const { return Rotation().ToEuler(); }
    Vec3 WorldScale() const;
    Vec3 LocalPosition() const { return LocalPoint(); }
    Quat LocalRotation() const { return _rotation; }
    Vec3 LocalEuler() const { return _rotation.ToEuler(); }
    Vec3 LocalScale() const { return _scale; }
    Vec3 Right() const { return Rotation() * Vec3::Right(); }
    Vec3 Up() const { return Rotation() * Vec3::Up(); }
    Vec3 Forward() const { return Rotation() * Vec3::Forward(); }

    void SetPosition(Vec3 world);
    void SetRotation(Quat world);
    void SetEuler(Vec3 degrees) { SetRotation(Quat::Euler(degrees)); }
    void SetPositionAndRotation(Vec3 position, Quat rotation);
    void SetLocalPosition(Vec3 position);
    void SetLocalRotation(Quat rotation);
    void SetLocalEuler(Vec3 degrees) { SetLocalRotation(Quat::Euler(degrees)); }
    void SetLocalScale(Vec3 scale);
    void SetForward(Vec3 direction);

    void Move(Vec3 by, Space space = Local);
    void Turn(Vec3 degrees, Space space = Local);
    void LookAt(Vec3 point, Vec3 up = Vec3::Up());
    void RotateAround(Vec3 point, Vec3 axis, float degrees);

    const Mat4& Matrix() const; // local to world
    Mat4 InverseMatrix() const { return Matrix().Inverse(); }
    Vec3 ToWorld(Vec3 point) const { return Matrix().Point(point); }
    Vec3 ToLocal(Vec3 point) const;
    Vec3 DirectionToWorld(Vec3 direction) const { return Rotation() * direction; } // keeps the length
    Vec3 DirectionToLocal(Vec3 direction) const { return Rotation().Inverse() * direction; }

    Transform* Parent() const { return _parent; } // none for roots
    void SetParent(Ref<Transform> parent, Keep keep = KeepWorld);
    Transform& Root() const;
    bool IsBelow(const Transform& other) const; // or is it
    int ChildCount() const { return static_cast<int>(_staying); }
    Transform& Child(int index) const; // throws outside of the list
    std::span<Transform* const> Children() const {
        return {_children.data(), _staying};
    } // valid until one comes or goes
    int SiblingIndex() const;
    void SetSiblingIndex(int index); // clamped

    // From now on this place is listed whenever it or an ancestor moves, or is made or re-parented.
    void Watch(Watcher watcher);
    void Unwatch(Watcher watcher);
    // Calls `visit` for all watched places that moved since the last time.
    static void EachMoved(Watcher watcher, const std::function<void(Transform&)>& visit);

    // Reads an attribute of an `object` element, such as pos, rot, scale; in the interface rect, anchors, pivot, at,
    // size. False when it knows no such name; throws FormatError when the text is wrong.
    virtual bool ReadPlacement(std::string_view name, std::string_view text);
    // The class of the places of new children: a UiTransform wants its like.
    virtual const Class& ChildPlaceClass() const;

    ~Transform() override;

protected:
    virtual Vec3 LocalPoint() const { return _position; }
    virtual void MoveTo(Vec3 local) { _position = local; }
    virtual void OnParentChanged() {}   // also when the sibling index changed
    virtual void OnChildrenChanged() {} // one came, went, was re-ordered, switched on or off
    virtual void OnMoved() {}           // a value of this place was written, not of an ancestor
    void OnFieldsWritten() override { Changed(); }
    void Changed(); // world values must be computed anew, here and below

    Vec3 _position;
    Quat _rotation;
    Vec3 _scale{1, 1, 1};

private:
    friend class Copier;
    friend class Life;
    friend class Object;
    friend class Scene;
    friend class Scenes;

    void MarkStale();
    void TakeOver(Transform& old); // stands in for another place of the same object
    void Attach(Transform* parent, size_t index);
    void Detach();
    std::vector<Transform*>& Siblings(size_t*& staying) const;

    mutable Mat4 _world;
    mutable Quat _worldRotation;
    Transform* _parent = nullptr;
    std::vector<Transform*> _children; // those that leave in this frame come last and are not counted
    size_t _staying = 0;
    mutable bool _stale = true;
    uint8_t _watchers = 0;
    uint8_t _listed = 0;
};

} // namespace engine
