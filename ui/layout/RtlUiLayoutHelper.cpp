#include "ui/layout/RtlUiLayoutHelper.h"

#include <map>

#include "engine/scene/PerRun.h"
#include "engine/ui/RectTransform.h"

using engine::RectTransform;
using engine::Vector2;

namespace {

struct RectPose {
    Vector2 anchorMin, anchorMax, anchoredPosition, pivot;
};
engine::PerRun<std::map<std::pair<uint32_t, uint32_t>, RectPose>> cachedPoses;  // by handle

}  // namespace

void RtlUiLayoutHelper::ApplyRowLayout(engine::SceneObject* row, bool rtl) {
    if (!row) return;
    for (engine::SceneObject* child : row->Children()) ApplyMirroredLayout(RectTransform::Of(*child), rtl);
}

void RtlUiLayoutHelper::ApplyMirroredLayout(RectTransform* rect, bool rtl) {
    if (!rect) return;
    engine::Handle handle = rect->SelfHandle();
    const RectPose& pose =
        cachedPoses
            ->try_emplace({handle.slot, handle.generation},
                          RectPose{rect->AnchorMin(), rect->AnchorMax(), rect->AnchoredPosition(), rect->Pivot()})
            .first->second;
    rect->SetAnchors(rtl ? MirrorAnchorMin(pose.anchorMin, pose.anchorMax) : pose.anchorMin,
                     rtl ? MirrorAnchorMax(pose.anchorMin, pose.anchorMax) : pose.anchorMax);
    rect->SetPivot(rtl ? Vector2{1 - pose.pivot.x, pose.pivot.y} : pose.pivot);
    rect->SetAnchoredPosition(rtl ? Vector2{-pose.anchoredPosition.x, pose.anchoredPosition.y} : pose.anchoredPosition);
}
