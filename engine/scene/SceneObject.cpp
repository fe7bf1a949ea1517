#include "engine/scene/SceneObject.h"

#include <algorithm>

#include "engine/scene/RoutineTask.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/WorldState.h"

namespace engine {

void SceneObject::SetLayer(int layer, bool wholeSubtree) {
    layer_ = Clamp(layer, 0, 31);
    if (wholeSubtree)
        for (SceneObject* child : children_) child->SetLayer(layer, true);
}

std::string SceneObject::Path() const {
    return parent_ ? parent_->Path() + "/" + name_ : name_;
}

// --- Active flag

void SceneObject::SetActive(bool active) {
    if (activeSelf_ == active || !IsAlive()) return;
    activeSelf_ = active;
    RefreshActive();
}

void SceneObject::RefreshActive() {
    bool active = activeSelf_ && (parent_ ? parent_->active_ : scene_ != nullptr);
    if (active == active_) return;
    if (active) {
        World::Awaken({this});
        return;
    }
    std::vector<Ref<SceneObject>> changed;
    auto collect = [&](auto& self, SceneObject* object) -> void {
        if (!object->active_) return;
        object->active_ = false;
        object->hiding_ = true;
        changed.emplace_back(object);
        for (SceneObject* child : object->children_) self(self, child);
    };
    collect(collect, this);
    for (const Ref<SceneObject>& object : changed) {
        for (size_t i = 0; object && i < object->components_.size(); ++i) {
            Component* component = object->components_[i];
            if (!component || object->active_) continue;  // a hook may have switched it on again
            component->GoQuiet();
            RoutineTask::StopAll(*component);
        }
        if (object) object->hiding_ = false;
    }
}

// --- Hierarchy

SceneObject* SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? children_[static_cast<size_t>(index)] : nullptr;
}

static std::vector<SceneObject*>& SiblingsOf(SceneObject* parent, Scene* scene) {
    static std::vector<SceneObject*> none;
    return parent ? const_cast<std::vector<SceneObject*>&>(parent->Children()) : scene ? scene->roots : none;
}

int SceneObject::SiblingIndex() const {
    const auto& siblings = SiblingsOf(parent_, scene_);
    auto at = std::find(siblings.begin(), siblings.end(), this);
    return at == siblings.end() ? 0 : static_cast<int>(at - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    auto& siblings = SiblingsOf(parent_, scene_);
    auto at = std::find(siblings.begin(), siblings.end(), this);
    if (at == siblings.end()) return;
    siblings.erase(at);
    siblings.insert(siblings.begin() + Clamp(index, 0, static_cast<int>(siblings.size())), this);
    if (parent_ && parent_->placement_) parent_->placement_->ChildrenChanged();
}

void SceneObject::Detach() {
    std::erase(SiblingsOf(parent_, scene_), this);
    parent_ = nullptr;
    scene_ = nullptr;
}

void SceneObject::SetParent(SceneObject* parent, bool keepWorldPlace) {
    if (parent == parent_ || !IsAlive()) return;
    if (parent && parent->IsChildOf(*this)) {
        Log::Error(Str(Path(), " can't become a child of its own descendant ", parent->Path()));
        return;
    }
    Vector3 position = Position(), scale = Scale();
    Quaternion rotation = Rotation();
    SceneObject* before = parent_;
    Detach();
    parent_ = parent;
    if (parent)
        parent->children_.push_back(this);
    else
        (scene_ = WorldState::Get().current)->roots.push_back(this);
    MarkMoved();
    if (placement_) placement_->ParentChanged();
    for (SceneObject* family : {before, parent})
        if (family && family->placement_) family->placement_->ChildrenChanged();
    if (keepWorldPlace) {
        Vector3 around = parent ? parent->Scale() : Vector3::One();
        auto part = [](float whole, float by) { return by == 0 ? 0.0f : whole / by; };
        SetLocalScale({part(scale.x, around.x), part(scale.y, around.y), part(scale.z, around.z)});
        SetRotation(rotation);
        SetPosition(position);
    }
    RefreshActive();
}

bool SceneObject::IsChildOf(const SceneObject& other) const {
    for (const SceneObject* object = this; object; object = object->parent_)
        if (object == &other) return true;
    return false;
}

SceneObject* SceneObject::Root() {
    SceneObject* object = this;
    while (object->parent_) object = object->parent_;
    return object;
}

SceneObject* SceneObject::FindChild(std::string_view path) const {
    size_t slash = path.find('/');
    std::string_view first = path.substr(0, slash), rest = slash == path.npos ? "" : path.substr(slash + 1);
    for (SceneObject* child : children_) {
        if (child->name_ != first) continue;
        if (rest.empty()) return child;
        if (SceneObject* found = child->FindChild(rest)) return found;
    }
    return nullptr;
}

SceneObject* SceneObject::FindBelow(std::string_view name) const {
    for (SceneObject* child : children_)
        if (child->name_ == name) return child;
    for (SceneObject* child : children_)
        if (SceneObject* found = child->FindBelow(name)) return found;
    return nullptr;
}

SceneObject* SceneObject::FindNear(std::string_view path) const {
    const SceneObject* from = this;
    bool fixed = false;  // set by "./" and "../": look only there
    for (;;) {
        if (path == "." || path.empty()) return const_cast<SceneObject*>(from);
        if (path == "..") return from->parent_;
        if (path.starts_with("../")) {
            if (!from->parent_) return nullptr;
            from = from->parent_;
            path.remove_prefix(3);
        } else if (path.starts_with("./")) {
            path.remove_prefix(2);
        } else {
            break;
        }
        fixed = true;
    }
    const std::string_view first = path.substr(0, path.find('/'));
    auto beginningWith = [&](const SceneObject& object) -> SceneObject* {
        if (object.name_ != first) return nullptr;
        return first == path ? const_cast<SceneObject*>(&object) : object.FindChild(path.substr(first.size() + 1));
    };
    for (; from; from = from->parent_) {
        if (SceneObject* found = from->FindChild(path)) return found;
        if (fixed) return nullptr;
        if (SceneObject* found = beginningWith(*from)) return found;  // before a sibling of the same name
    }
    for (const SceneObject* root : World::Roots())
        if (SceneObject* found = beginningWith(*root)) return found;
    return nullptr;
}

// --- Components and messages

Component* SceneObject::Attach(const TypeInfo& type) {
    if (type.IsAbstract()) {
        Log::Error(Str("a ", type.Name(), " can't be added to ", Path(), ": the class is abstract"));
        return nullptr;
    }
    for (const TypeInfo* needed : type.Needs())
        if (std::none_of(components_.begin(), components_.end(),
                         [&](Component* c) { return c && c->Type().IsA(*needed); }))
            Attach(*needed);
    Component* component = type.Make().release();
    component->owner_ = this;
    component->type_ = &type;
    components_.push_back(component);
    component->OnAttach();
    if (placement_) placement_->ComponentAdded(*component);
    return component;
}

Component* SceneObject::AddComponent(const TypeInfo& type) {
    size_t next = components_.size();
    Component* component = Attach(type);
    for (; active_ && next < components_.size(); ++next)
        if (components_[next]) components_[next]->GoLive();
    return component;
}

bool SceneObject::Deliver(std::string_view method, const Value& argument, bool needed, Value& answer) {
    bool received = false;
    for (size_t i = 0, count = components_.size(); i < count && i < components_.size(); ++i) {
        Component* component = components_[i];
        if (!component) continue;
        const MethodInfo* info = component->Type().FindMethod(method, !argument.IsEmpty());
        if (!info) continue;
        received = true;
        Guarded(*component, info->name.c_str(), [&] { answer = info->call(*info, *component, argument); });
    }
    if (!received && needed) Log::Error(Str("nothing on ", Path(), " answers to ", method));
    return received;
}

bool SceneObject::Send(std::string_view method, const Value& argument, bool needed) {
    Value answer;
    if (active_ || hiding_) return Deliver(method, argument, needed, answer);
    if (needed) Log::Error(Str(Path(), " is inactive and doesn't answer to ", method));
    return false;
}

Value SceneObject::Call(std::string_view method, const Value& argument) {
    Value answer;
    Deliver(method, argument, true, answer);
    return answer;
}

void SceneObject::Broadcast(std::string_view method, const Value& argument) {
    std::vector<Ref<SceneObject>> receivers;
    auto collect = [&](auto& self, SceneObject* object) -> void {
        if (!object->active_) return;
        receivers.emplace_back(object);
        for (SceneObject* child : object->children_) self(self, child);
    };
    collect(collect, this);
    for (const Ref<SceneObject>& receiver : receivers)
        if (receiver) receiver->Send(method, argument);
}

// --- Transform

void SceneObject::MarkMoved() {
    static unsigned stamps = 0;
    if (moved_ && placeStamp_) return;
    moved_ = true;
    placeStamp_ = ++stamps;
    for (SceneObject* child : children_) child->MarkMoved();
}

void SceneObject::PlaceLocally(Vector2 position) {
    PutAt({position.x, position.y, localPosition_.z});
}

void SceneObject::PutAt(const Vector3& position) {
    if (localPosition_ == position) return;
    localPosition_ = position;
    MarkMoved();
}

void SceneObject::SetLocalPosition(const Vector3& position) {
    Resolved();
    PutAt(position);
    if (placement_) placement_->Moved();
}

void SceneObject::SetLocalRotation(const Quaternion& rotation) {
    localRotation_ = rotation;
    MarkMoved();
}

void SceneObject::SetLocalScale(const Vector3& scale) {
    localScale_ = scale;
    MarkMoved();
}

const Matrix4& SceneObject::WorldMatrix() const {
    Resolved();
    if (parent_) {
        const Matrix4& parent = parent_->WorldMatrix();  // may resolve placements, which may set moved_
        if (moved_) worldMatrix_ = parent * Matrix4::Placed(localPosition_, localRotation_, localScale_);
    } else if (moved_) {
        worldMatrix_ = Matrix4::Placed(localPosition_, localRotation_, localScale_);
    }
    moved_ = false;
    return worldMatrix_;
}

Quaternion SceneObject::Rotation() const {
    return parent_ ? parent_->Rotation() * localRotation_ : localRotation_;
}

Vector3 SceneObject::Scale() const {
    return parent_ ? parent_->Scale() * localScale_ : localScale_;
}

void SceneObject::SetPosition(const Vector3& position) {
    SetLocalPosition(parent_ ? parent_->ToLocal(position) : position);
}

void SceneObject::SetRotation(const Quaternion& rotation) {
    SetLocalRotation(parent_ ? parent_->Rotation().Inverse() * rotation : rotation);
}

void SceneObject::LookAt(const Vector3& point, const Vector3& up) {
    Vector3 way = point - Position();
    if (way.SqrLength() > 1e-10f) SetRotation(Quaternion::LookRotation(way, up));
}

// --- Destruction

void SceneObject::Destroy() {
    WorldState::Get().toDestroy.emplace_back(this);
}

void SceneObject::DestroyNow() {
    if (!IsAlive()) return;
    SetActive(false);
    if (!IsAlive()) return;  // one of its hooks did it
    while (!children_.empty()) {
        SceneObject* child = children_.back();
        child->DestroyNow();
        if (!children_.empty() && children_.back() == child) child->Detach();
    }
    for (size_t i = components_.size(); i-- > 0;)  // backwards: a component that others need was added before them
        if (components_[i]) components_[i]->End();
    if (!IsAlive()) return;
    Expire();
    Detach();
    WorldState::Get().dead.emplace_back(this);
}

}  // namespace engine
