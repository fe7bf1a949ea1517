#pragma once
// The list of achievements, over the player's profile; or another player's, only to look at.
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/PerRun.h"
#include "protocol/forward.h"
#include "ui/UIWindow.h"

namespace engine {
class Sprite;
class Text;
}  // namespace engine
struct Achievement;
class UIFloatingImageController;
class WindowedList;

class UIAchievementsMenu : public UIWindow {
public:
    static inline engine::PerRun<bool> NoEnterAnim;

    // Set by the scene.
    engine::Ref<engine::Text> tfTotalAchies;
    engine::Ref<WindowedList> list;
    engine::Ref<engine::SceneObject> scrollBar, loadingFillScroller;
    engine::Ref<UIFloatingImageController> currencyFlyers;  // a template

    void Configure(bool showingMyData, const vazizo::user_data& customData);  // without a user in it: the player's own
    void InvalidateAchievementsUI();                                          // closes it, and clears its list
    void FlyToPurse(const engine::Vector3& from, std::shared_ptr<const engine::Sprite> icon, bool isCash, int count);

    void OnShow() override;
    void Signal_OnBackRelease();
    void Signal_OnCloseRelease() override { Signal_OnBackRelease(); }
    void Signal_OnInfoRelease() { Press(Gate::None); }

    void OnCreate() override;

private:
    void ResyncPendingAchievementRewards();
    void ShowTotals();
    engine::Routine FillScroller();
    UIFloatingImageController& RestingFlyers();
    static engine::Routine StopFlyers(engine::Ref<UIFloatingImageController> flyers, int count);
    void ClosePopupInternal();
    void OnLeft() override;

    bool isOtherUserData_ = false;
    std::vector<int> otherUsersLevelIds_;
    std::vector<std::shared_ptr<Achievement>> internalListCopy_;
    std::vector<engine::Ref<UIFloatingImageController>> flyers_;
    engine::RoutineHandle filling_;
};
