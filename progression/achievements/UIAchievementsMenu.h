#pragma once
// The list of achievements, over the player's profile; or another player's, only to look at.
#include <memory>
#include <vector>

#include "engine/scene/PerRun.h"
#include "protocol/forward.h"
#include "ui/UIWindow.h"

namespace engine {
class Text;
}  // namespace engine
struct Achievement;
class WindowedList;

class UIAchievementsMenu : public UIWindow {
public:
    static inline engine::PerRun<bool> NoEnterAnim;

    // Set by the scene.
    engine::Ref<engine::Text> tfTotalAchies;
    engine::Ref<WindowedList> list;
    engine::Ref<engine::SceneObject> scrollBar, loadingFillScroller;

    void Configure(bool showingMyData, const vazizo::user_data& customData);  // without a user in it: the player's own
    void InvalidateAchievementsUI();                                          // closes it, and clears its list

    void OnShow() override;
    void Signal_OnBackRelease();
    void Signal_OnCloseRelease() override { Signal_OnBackRelease(); }
    void Signal_OnInfoRelease() { Press(Gate::None); }

    void OnCreate() override;

private:
    void ResyncPendingAchievementRewards();
    void ShowTotals();
    engine::Routine FillScroller();
    void ClosePopupInternal();
    void OnLeft() override;

    bool isOtherUserData_ = false;
    std::vector<int> otherUsersLevelIds_;
    std::vector<std::shared_ptr<Achievement>> internalListCopy_;
    engine::RoutineHandle filling_;
};
