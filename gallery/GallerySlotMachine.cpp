#include "gallery/GallerySlotMachine.h"

#include "economy/wheel/UISlotColumn.h"
#include "economy/wheel/UISlotItem.h"
#include "economy/wheel/UISlotLever.h"
#include "engine/base/Random.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"

using SpinAndWinData::SlotItemType;

DESCRIBE(GallerySlotMachine) {
    FIELDS(reels, lever, pictures);
}

void GallerySlotMachine::OnStart() {
    for (UISlotColumn* reel : reels) Fill(*reel);
    StartRoutine(Play());
}

void GallerySlotMachine::Fill(UISlotColumn& reel) const {
    std::vector<SlotItemType> types;
    for (int type = 1; type <= std::ssize(pictures); ++type) types.push_back(SlotItemType(type));
    reel.Initialize(types);
    reel.SetScrollAcc(3000);
    reel.SetScrollMaxVel(1600);
    reel.SetScrollDeceleration(1800, 400);
    for (int i = 0; i < reel.Owner().ChildCount(); ++i) {
        const engine::SceneObject& cell = *reel.Owner().Child(i);
        const auto type = static_cast<size_t>(cell.Get<UISlotItem>()->itemType);
        cell.FindChild("Picture")->Get<engine::UIImage>()->SetSprite(pictures[type - 1]);
    }
}

engine::Routine GallerySlotMachine::Play() {
    constexpr float kFullPull = 0.75f;
    for (;;) {
        while (lever->GetDragAmount() < kFullPull) co_await engine::NextFrame();
        for (UISlotColumn* reel : reels) reel->StartSlot();
        for (UISlotColumn* reel : reels) {
            co_await engine::Seconds(0.7);
            reel->StopOnItemType(
                SlotItemType(engine::Random::Shared().Range(0, static_cast<int>(pictures.size())) + 1));
        }
        while (lever->GetDragAmount() >= kFullPull) co_await engine::NextFrame();
    }
}
