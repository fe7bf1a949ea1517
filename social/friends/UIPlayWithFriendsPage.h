#pragma once
// Friends, and gifts to and from them, in three sections. It lets one gift be handled at a time, and takes no input
// meanwhile.
#include <string>
#include <vector>

#include "engine/scene/PerRun.h"
#include "protocol/forward.h"
#include "social/gifts/types.h"
#include "ui/UIMenuPage.h"

class ButtonStateSwapper;
class UIFriendsList;
class UIPlayWithFriendsInboxSection;
struct UIGiftData;
namespace engine {
class Animator;
}

class UIPlayWithFriendsPage : public UIMenuPage,
                              public gifts::FlowEventsListener,
                              public gifts::UiRefreshRequestListener {
public:
    enum class Sections { playSection, sendGiftSection, inboxSection };

    static inline engine::PerRun<Sections> requestedSection;       // at the next show
    static inline engine::PerRun<Sections> prevSectionBeforeShop;  // the one that showed last
    static inline engine::PerRun<int> ScrollerActualItemIdx{-1};   // at which the list opens, once

    // Set by the scene
    engine::Ref<engine::Animator> anim;
    engine::Ref<ButtonStateSwapper> btChallenge, btSend, btInbox;
    engine::Ref<UIFriendsList> playSection;
    engine::Ref<engine::SceneObject> sendSection, tfTitle, blockGo;
    engine::Ref<UIPlayWithFriendsInboxSection> inboxSection;
    std::vector<engine::Ref<engine::SceneObject>> disactivablesElements;  // hidden while the shop covers the page

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void GoToPageInternal(const std::string& pageName) override;  // without waiting for an animation
    void SetupSection(Sections section);

    void UpdateFriendStatus(const vazizo::friend_info& info);
    void SaveScrollerActualItemIdx();
    void RefillScroller();  // refills the play section, but not while it is shown
    void SpamInviteRequestSent(bool success, const std::vector<std::string>& ids);

    // ==== Gifts

    bool OnAcceptGift(const UIGiftData& gift);  // false while another one is handled
    void SendGift(const std::string& userId);
    void OnAcceptAll();
    void ActivateBlock();
    void DeactivateBlock();
    void UnlockGiftBlocks();

    void OnGiftFlowBegin(gifts::Flow flow) override;
    void OnGiftFlowEnd(gifts::Flow flow, bool success) override;
    void OnUiRefreshRequested() override;

    // ==== Buttons and messages

    void Signal_OnPlaySectionRelease() { ChooseSection(Sections::playSection); }
    void Signal_OnSendSectionRelease() { ChooseSection(Sections::sendGiftSection); }
    void Signal_OnInboxSectionRelease() { ChooseSection(Sections::inboxSection); }
    void Signal_OnHomeRelease();
    void Signal_OnCustomizeRelease();
    void Signal_OnShopRelease();
    void Signal_OnFriendRelease() {}
    void Signal_OnBackRelease();  // plays the exit animation, then opens the main page
    void OnBackButtonAction() { Signal_OnBackRelease(); }
    void OnHomeClick(FooterBar*) override { Signal_OnHomeRelease(); }
    void OnCustomizeClick(FooterBar*) override { Signal_OnCustomizeRelease(); }
    void OnShopClick(FooterBar*) override { Signal_OnShopRelease(); }

    void OnShopPopupAppeared();
    void OnStartRemoveShopPopup();
    void OnForcedRemove();

    void OnFrame() override;
    void OnDisable() override;

private:
    std::optional<FooterBar::FooterStatus> FooterStatus() const override { return FooterBar::FooterStatus::friends; }
    void ChooseSection(Sections section);
    gifts::UserIds IdsToHandle(gifts::Flow flow) const;
    void CelebrateGiftsTo(const gifts::UserIds& userIds);

    std::string userIdOfGiftInteraction_;
    int coveringShops_ = 0;
    bool isEntering_ = false;
};
