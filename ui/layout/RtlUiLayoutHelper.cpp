#include "ui/layout/RtlUiLayoutHelper.h"

#include <unordered_map>

#include "engine/scene/PerRun.h"
#include "engine/ui/RectTransform.h"

using engine::RectTransform;
using engine::Vector2;

namespace {

struct FirstPose {
    engine::Handle rect;
    Vector2 anchorMin, anchorMax, anchoredPosition, pivot;
};
engine::PerRun<std::unordered_map<uint32_t, FirstPose>> firstPoses;  // by handle slot, which a later rect may reuse

}  // namespace

void RtlUiLayoutHelper::ApplyRowLayout(engine::SceneObject* row, bool rtl) {
    if (!row) return;
    for (engine::SceneObject* child : row->Children()) ApplyMirroredLayout(RectTransform::Of(*child), rtl);
}

void RtlUiLayoutHelper::ApplyMirroredLayout(RectTransform* rect, bool rtl) {
    if (!rect) return;
    const engine::Handle handle = rect->SelfHandle();
    FirstPose& pose = (*firstPoses)[handle.slot];
    if (pose.rect != handle)
        pose = {handle, rect->AnchorMin(), rect->AnchorMax(), rect->AnchoredPosition(), rect->Pivot()};
    rect->SetAnchors(rtl ? MirrorAnchorMin(pose.anchorMin, pose.anchorMax) : pose.anchorMin,
                     rtl ? MirrorAnchorMax(pose.anchorMin, pose.anchorMax) : pose.anchorMax);
    rect->SetPivot(rtl ? Vector2{1 - pose.pivot.x, pose.pivot.y} : pose.pivot);
    rect->SetAnchoredPosition(rtl ? Vector2{-pose.anchoredPosition.x, pose.anchoredPosition.y} : pose.anchoredPosition);
}
