#pragma once
// The four slots of timed bags on the main page.
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class TimedBag;
class UIMainPage;
class UITimedBagItem;

class UITimedBagsBar : public engine::Component {
public:
    static inline engine::PerRun<bool> goingToOpenTimedBag;  // until the player comes back from the bag page

    // Set by the scene
    std::vector<engine::Ref<UITimedBagItem>> timedBagItems;
    engine::Ref<engine::SceneObject> btnAddBag, btnCheatTime, btnCheatTime2;  // for developers; may be left out

    engine::Ref<UIMainPage> mainPage;

    void OnShow() { SetupTimedBagItems(false); }
    void OnHide() {}
    void SetupTimedBagItems(bool updatingForLanguage);
    void EnsureBagSlotsReceiveRaycasts();
    void UpdateOpeningTimer();
    void GoToOpenBagPage(const TimedBag& bag);  // only prepares the bag page for that bag
    void UnlockItem() {}
    void UnlockItemServerResponse() { SetupTimedBagItems(false); }

    void OnFrame() override { UpdateOpeningTimer(); }
    void OnLateFrame() override { EnsureBagSlotsReceiveRaycasts(); }

private:
    void ApplySlotLayoutDirection();

    engine::Ref<UITimedBagItem> openingSlot_;
    std::vector<float> defaultSlotPositionsX_;  // as authored, from left to right
};
