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

// Decides an object's local position; the RectTransform of the user interface is one.
class Placement {
public:
    virtual void Resolve() = 0;          // before the object's position is read
    virtual void Moved() = 0;            // after SetLocalPosition() or SetPosition()
    virtual void ParentChanged() = 0;    // before SetParent() restores the world position, if it does
    virtual void ChildrenChanged() = 0;  // after SetParent() or SetSiblingIndex() of a child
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

    // IsActiveSelf() is the object's own flag; IsActive() needs the flags of all its ancestors as well. SetActive()
    // acts at once on the whole subtree: when it returns, components have been created, enabled or disabled.
    bool IsActiveSelf() const { return activeSelf_; }
    bool IsActive() const { return active_; }
    void SetActive(bool active);

    SceneObject* Parent() const { return parent_; }
    void SetParent(SceneObject* parent, bool keepWorldPlace = true);         // becomes the last child
    const std::vector<SceneObject*>& Children() const { return children_; }  // in their order from back to front
    int ChildCount() const { return static_cast<int>(children_.size()); }
    SceneObject* Child(int index) const;  // nullptr if out of range
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetAsFirstSibling() { SetSiblingIndex(0); }
    void SetAsLastSibling() { SetSiblingIndex(1 << 30); }
    bool IsChildOf(const SceneObject& other) const;  // at any depth; also true for `other` itself
    SceneObject* Root();
    SceneObject* FindChild(std::string_view path) const;  // "Panel/Title", also when inactive
    // By name anywhere below: all direct children first, then the same search inside each of them.
    SceneObject* FindBelow(std::string_view name) const;
    // Looks for the path below this object, then below its parent, and so on up to the roots. The path may also begin
    // with the name of this object or of an ancestor. "../X" is looked for only in the parent, "./X" only in this
    // object.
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
    const std::vector<Component*>& Components() const { return components_; }  // nullptr where one was destroyed

    // Calls the method of that name on every component that has it; false if none has it. Inactive objects receive
    // nothing. With `needed`, a missing receiver is an error in the log.
    bool Send(std::string_view method, const Value& argument = {}, bool needed = false);
    void Broadcast(std::string_view method, const Value& argument = {});  // to this and all active descendants
    // Like Send() with `needed`, but also works on an inactive object. Returns the last component's answer.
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
    Vector3 Scale() const;  // approximate if ancestors are rotated and scaled unevenly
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

    // Changes when the object may have moved, but only once until the world matrix is read again.
    unsigned PlaceStamp() const { return placeStamp_; }
    void SetPlacement(Placement* placement) { placement_ = placement; }
    Placement* GetPlacement() const { return placement_; }
    void PlaceLocally(Vector2 position);  // for the Placement: sets local x and y without calling Moved()

    void Destroy();  // at the end of the frame; until then it counts as alive
    void DestroyNow();

private:
    friend class World;
    friend class Component;
    friend class ContentReader;
    SceneObject() = default;

    Component* Attach(const TypeInfo& type);  // without calling OnCreate
    void Resolved() const {
        if (placement_) placement_->Resolve();
    }
    void MarkMoved();
    void PutAt(const Vector3& position);
    void RefreshActive();  // after its own flag or its parent changed
    void Detach();
    bool Deliver(std::string_view method, const Value& argument, bool needed, Value& answer);

    std::string name_, tag_;
    std::vector<SceneObject*> children_;
    std::vector<Component*> components_;
    SceneObject* parent_ = nullptr;
    class Scene* scene_ = nullptr;  // set for roots only
    Placement* placement_ = nullptr;
    Vector3 localPosition_;
    Quaternion localRotation_;
    Vector3 localScale_ = Vector3::One();
    mutable Matrix4 worldMatrix_;
    mutable bool moved_ = true;  // the world matrices of this and all descendants are out of date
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
