#pragma once
// Lists those of the player's friends on the network who don't play yet, all ticked, and invites the ticked ones. After
// that, they can't be invited for a while.
#include <string>
#include <vector>

#include "engine/base/Math.h"
#include "services/platform/FacebookManager.h"
#include "ui/UIWindow.h"

class UIToggleGameObjectSwapper;
class WindowedList;
namespace engine {
class Button;
class RectTransform;
class Text;
}  // namespace engine

class UIFriendsInvitePanel : public UIWindow {
public:
    static constexpr const char* k_count = "invite_friends_count";

    // Set by the scene
    engine::Ref<engine::RectTransform> bgMain;  // grows with the list
    float frameHeight = 200;                    // of everything in it except the list
    engine::Ref<engine::Text> tfDescr;
    engine::Ref<engine::Button> btInvite;
    engine::Ref<WindowedList> list;  // of UIFriendInviteCouples
    engine::Ref<UIToggleGameObjectSwapper> selectAllCheck;
    engine::Ref<engine::SceneObject> selectAllDisabled, scrollBar, loadingFillScroller;
    engine::Ref<engine::Text> tfSelectAll;
    engine::Color selectAllColor = engine::Color::White();

    void OnShow(const std::string& origin);  // "Popup" when it opens by itself
    void OnHide() override { StopFillScrollerCoroutine(); }
    int Count() const { return static_cast<int>(entries_.size()); }

    engine::Routine FillScroller();
    void StopFillScrollerCoroutine();
    void OnFriendCheckChanged(const FacebookUser& user, bool value);
    void CheckSelectAllStatus();

    void Signal_OnSelectAllSwitch(bool isOn);
    void Signal_OnInviteRelease();
    void Signal_OnBackRelease();
    void OnBackButtonAction() override { Signal_OnBackRelease(); }

private:
    struct Entry {
        FacebookUser user;
        bool isTicked = true;
    };

    void OnLeft() override;
    void Refill();
    void ChooseEntries();
    void FitWindow();
    void ShowCouple(engine::SceneObject& row, int index) const;
    std::vector<FacebookUser> Chosen() const;
    void OnInvited(const std::vector<FacebookUser>& invited);

    std::vector<Entry> entries_;
    bool openedByItself_ = false, hasInvited_ = false;
    engine::RoutineHandle fill_;
};
