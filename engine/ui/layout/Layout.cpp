#include "engine/ui/layout/Layout.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/scene/Guarded.h"
#include "engine/scene/World.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/UIParts.h"

namespace engine {

namespace {

// Objects whose layout must be updated. Each is the topmost of the groups that depend on each other.
std::vector<Ref<SceneObject>> dueRoots;
const SceneObject* arranging = nullptr;        // the one that is being arranged
bool disturbed = false;                        // something in it has changed its size meanwhile
std::vector<Ref<RectTransform>> maybeResized;  // rectangles with a SizeListener

template <class Part, class Call>
void ForEach(const SceneObject& object, const char* what, const Call& call) {
    const auto& components = object.Components();
    for (size_t i = 0; i < components.size(); ++i)
        if (components[i] && components[i]->IsEnabled())
            if (Part* part = dynamic_cast<Part*>(components[i])) Guarded(*components[i], what, [&] { call(*part); });
}

// Sizes are settled from the parents down, the object's own before those of its children.
void Arrange(SceneObject& object, Axis axis) {
    for (bool children : {false, true})
        ForEach<LayoutController>(object, "Arrange", [&](LayoutController& controller) {
            if (controller.ArrangesChildren() == children) controller.Arrange(axis);
        });
    RectTransform* rect = RectTransform::Of(object);
    if (!rect || !rect->Parts().arrangesChildren) return;
    for (SceneObject* child : object.Children())
        if (child->IsActive()) Arrange(*child, axis);
}

// Of several preferred sizes the one of the highest priority counts, and of equal ones the largest.
float WishOf(const SceneObject& object, Axis axis, float LayoutWish::* part) {
    float wish = 0;
    int priority = -1;
    ForEach<LayoutSource>(object, "Wish", [&](LayoutSource& source) {
        float wanted = source.Wish(axis).*part;
        if (wanted < 0 || source.WishPriority() < priority) return;
        wish = source.WishPriority() == priority ? std::max(wish, wanted) : wanted;
        priority = source.WishPriority();
    });
    return wish;
}

}  // namespace

float Layout::LeastSize(const SceneObject& object, Axis axis) {
    return WishOf(object, axis, &LayoutWish::least);
}
float Layout::PreferredSize(const SceneObject& object, Axis axis) {
    return std::max(WishOf(object, axis, &LayoutWish::preferred), LeastSize(object, axis));
}
float Layout::Share(const SceneObject& object, Axis axis) {
    return WishOf(object, axis, &LayoutWish::share);
}

bool Layout::IsIgnored(const SceneObject& object) {
    const LayoutElement* element = object.Get<LayoutElement>();
    return element && element->IsEnabled() && element->IsIgnored();
}

// The topmost of the groups that arrange the object, directly or through each other; nullptr if there is none.
static const SceneObject* GroupsAround(const SceneObject& object) {
    const SceneObject* root = nullptr;
    for (const SceneObject* at = &object; at; at = at->Parent()) {
        RectTransform* rect = RectTransform::Of(*at);
        bool own = at == &object;
        if (rect && (own ? rect->Parts().arranges : rect->Parts().arrangesChildren))
            root = at;
        else if (!own)
            break;
    }
    return root;
}

void Layout::MarkDirty(const SceneObject& object) {
    if (!object.IsActive()) return;
    const SceneObject* root = GroupsAround(object);
    disturbed |= root && root == arranging;
    if (!root || root == arranging || std::find(dueRoots.begin(), dueRoots.end(), root) != dueRoots.end()) return;
    dueRoots.emplace_back(const_cast<SceneObject*>(root));
    due_ = true;
}

void Layout::SizeMayChange(RectTransform& rect) {
    if (rect.Parts().arranges && !(arranging && GroupsAround(rect.Owner()) == arranging)) MarkDirty(rect.Owner());
    if (rect.Parts().hearsOfSize) maybeResized.emplace_back(&rect);
}

void Layout::FinishDue() {
    if (arranging) return;            // a size was read while arranging
    constexpr unsigned kMost = 1000;  // groups may change each other without end
    static unsigned rounds = 0;
    for (unsigned last = rounds + kMost; rounds < last && !dueRoots.empty();) {
        SceneObject* root = dueRoots.front();
        dueRoots.erase(dueRoots.begin());
        if (!root || !root->IsActive()) continue;
        arranging = root;
        for (int time = 0; time < 4 && (time == 0 || disturbed); ++time) {
            disturbed = false;
            round_ = ++rounds;
            Arrange(*root, Axis::Horizontal);
            Arrange(*root, Axis::Vertical);
        }
        round_ = 0;
        arranging = nullptr;
    }
    dueRoots.clear();
    due_ = false;
}

void Layout::Rebuild(SceneObject& object) {
    for (RectTransform* rect : object.GetAllBelow<RectTransform>()) MarkDirty(rect->Owner());
    Finish();
}

void Layout::TellSizes() {
    for (int round = 0; round < 5 && !maybeResized.empty(); ++round) {  // listeners may resize others
        for (RectTransform* rect : std::exchange(maybeResized, {})) {
            if (!rect || !rect->IsLive()) continue;
            Vector2 size = rect->Size();
            if (size == std::exchange(rect->toldSize_, size)) continue;
            ForEach<SizeListener>(rect->Owner(), "OnSizeChanged",
                                  [](SizeListener& listener) { listener.OnSizeChanged(); });
        }
    }
}

struct LayoutStep {
    static void Run() {
        Layout::Finish();
        Layout::TellSizes();
        Layout::Finish();
    }
};
static const AtPhase finishLayout(Phase::Layout, 0, &LayoutStep::Run);

}  // namespace engine
