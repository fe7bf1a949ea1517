#pragma once
// A thing in a scene: a name, a place in the hierarchy and in space, and the components that make it what it is.
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Component.h"
#include "engine/scene/Value.h"

namespace engine {

template <class T>
const TypeInfo& TypeOf();

// Who decides where an object stands beside its parent, such as a rectangle of the user interface.
class Placement {
public:
    virtual void Resolve() = 0;          // before the object's place is read
    virtual void Moved() = 0;            // after its local position was set by hand
    virtual void ParentChanged() = 0;    // before it is put where it was in the world, if it is
    virtual void ChildrenChanged() = 0;  // one came, went or changed its place in the order
    virtual void ComponentAdded(Component& component) = 0;

protected:
    ~Placement() = default;
};

class SceneObject final : public Entity {
public:
    const std::string& Name() const { return name_; }
    void SetName(std::string_view name) { name_ = name; }
    const std::string& Tag() const { return tag_; }
    void SetTag(std::string_view tag) { tag_ = tag; }
    int Layer() const { return layer_; }  // 0 to 31, see Layers.h
    void SetLayer(int layer, bool wholeSubtree = false);
    std::string Path() const;  // "Root/Child/This"
    std::string Description() const override { return Path(); }

    // Its own switch, and whether all of its ancestors are on as well. Switching works at once, over the whole subtree:
    // when it returns, components have been created, enabled or disabled.
    bool IsActiveSelf() const { return activeSelf_; }
    bool IsActive() const { return active_; }
    void SetActive(bool active);

    SceneObject* Parent() const { return parent_; }
    void SetParent(SceneObject* parent, bool keepWorldPlace = true);         // becomes the last child
    const std::vector<SceneObject*>& Children() const { return children_; }  // in their order from back to front
    int ChildCount() const { return static_cast<int>(children_.size()); }
    SceneObject* Child(int index) const;  // nullptr outside
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(1 << 30); }
    bool IsChildOf(const SceneObject& other) const;  // or the same
    SceneObject* Root();
    SceneObject* FindChild(std::string_view path) const;  // "Panel/Title", also when inactive
    // By name anywhere below: all direct children first, then the same search inside each of them.
    SceneObject* FindBelow(std::string_view name) const;
    // The same path below this object, then beside its parent, and so on outwards; "../X" and "." work too.
    SceneObject* FindNear(std::string_view path) const;

    template <class T>
    T* AddComponent() {
        return static_cast<T*>(AddComponent(TypeOf<T>()));
    }
    Component* AddComponent(const TypeInfo& type);  // created and enabled before this returns, if the object is active
    template <class T>
    T* Get() const;  // the first component that is a T, or nullptr
    template <class T>
    std::vector<T*> GetAll() const;
    template <class T>
    T* GetBelow(bool alsoInactive = false) const;  // here or in a descendant, in hierarchy order
    template <class T>
    std::vector<T*> GetAllBelow(bool alsoInactive = false) const;
    template <class T>
    T* GetAbove() const;                                                       // here or in an ancestor
    const std::vector<Component*>& Components() const { return components_; }  // may hold nullptr while one is removed

    // Calls the method of that name on every component that has it; false when none did. Inactive objects receive
    // nothing. With `needed`, a missing receiver is an error in the log.
    bool Send(std::string_view method, const Value& argument = {}, bool needed = false);
    void Broadcast(std::string_view method, const Value& argument = {});  // to this and all active descendants
    // The same, but also while the object is inactive, with the answer of the last one that has the method.
    Value Call(std::string_view method, const Value& argument = {});

    Vector3 LocalPosition() const { return Resolved(), localPosition_; }
    Quaternion LocalRotation() const { return localRotation_; }
    Vector3 LocalScale() const { return localScale_; }
    Vector3 LocalAngles() const { return localRotation_.EulerAngles(); }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalScale(const Vector3& scale);
    void SetLocalAngles(const Vector3& degrees) { SetLocalRotation(Quaternion::Euler(degrees)); }

    Vector3 Position() const { return WorldMatrix().Translation(); }
    Quaternion Rotation() const;
    Vector3 Scale() const;  // as far as one can tell when ancestors are turned and stretched
    Vector3 Angles() const { return Rotation().EulerAngles(); }
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetAngles(const Vector3& degrees) { SetRotation(Quaternion::Euler(degrees)); }
    const Matrix4& WorldMatrix() const;
    Vector3 Forward() const { return Rotation() * Vector3::Forward(); }
    Vector3 Up() const { return Rotation() * Vector3::Up(); }
    Vector3 Right() const { return Rotation() * Vector3::Right(); }
    Vector3 ToWorld(const Vector3& localPoint) const { return WorldMatrix().Point(localPoint); }
    Vector3 ToLocal(const Vector3& worldPoint) const { return WorldMatrix().Inverse().Point(worldPoint); }
    void LookAt(const Vector3& point, const Vector3& up = Vector3::Up());
    void Translate(const Vector3& step) { SetPosition(Position() + step); }
    void Rotate(const Vector3& degrees) { SetLocalRotation(localRotation_ * Quaternion::Euler(degrees)); }

    // Differs from its last value when the object may have moved since the world matrix was last read.
    unsigned PlaceStamp() const { return placeStamp_; }
    void SetPlacement(Placement* placement) { placement_ = placement; }
    Placement* GetPlacement() const { return placement_; }
    void PlaceLocally(Vector2 position);  // for its Placement: sets the local position without telling it, but for z

    void Destroy();  // at the end of the frame; until then it counts as alive
    void DestroyNow();

private:
    friend class World;
    friend class Component;
    friend class ContentReader;
    SceneObject() = default;

    Component* Attach(const TypeInfo& type);  // without creating it
    void Resolved() const {
        if (placement_) placement_->Resolve();
    }
    void MarkMoved();
    void PutAt(const Vector3& position);
    void RefreshActive();  // after its own switch or its parent changed
    void Detach();
    bool Deliver(std::string_view method, const Value& argument, bool needed, Value& answer);

    std::string name_, tag_;
    std::vector<SceneObject*> children_;
    std::vector<Component*> components_;
    SceneObject* parent_ = nullptr;
    class Scene* scene_ = nullptr;  // of a root
    Placement* placement_ = nullptr;
    Vector3 localPosition_;
    Quaternion localRotation_;
    Vector3 localScale_ = Vector3::One();
    mutable Matrix4 worldMatrix_;
    mutable bool moved_ = true;  // then those of all descendants are out of date as well
    unsigned placeStamp_ = 0;
    int layer_ = 0;
    bool activeSelf_ = true;
    bool active_ = false;
    bool hiding_ = false;  // its components are just being disabled: messages still arrive
};

template <class T>
T* SceneObject::Get() const {
    for (Component* component : components_)
        if (T* found = dynamic_cast<T*>(component)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAll() const {
    std::vector<T*> all;
    for (Component* component : components_)
        if (T* found = dynamic_cast<T*>(component)) all.push_back(found);
    return all;
}

template <class T>
T* SceneObject::GetBelow(bool alsoInactive) const {
    if (!alsoInactive && !active_) return nullptr;
    if (T* found = Get<T>()) return found;
    for (SceneObject* child : children_)
        if (T* found = child->GetBelow<T>(alsoInactive)) return found;
    return nullptr;
}

template <class T>
std::vector<T*> SceneObject::GetAllBelow(bool alsoInactive) const {
    if (!alsoInactive && !active_) return {};
    std::vector<T*> all = GetAll<T>();
    for (SceneObject* child : children_)
        for (T* found : child->GetAllBelow<T>(alsoInactive)) all.push_back(found);
    return all;
}

template <class T>
T* SceneObject::GetAbove() const {
    for (const SceneObject* object = this; object; object = object->parent_)
        if (T* found = object->Get<T>()) return found;
    return nullptr;
}

template <class T>
T* Component::Get() const {
    return owner_->Get<T>();
}

}  // namespace engine
