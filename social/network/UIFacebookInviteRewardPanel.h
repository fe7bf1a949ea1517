#pragma once
// Invited friends have joined: gives the player his reward, and offers a match.
#include <memory>
#include <string>
#include <vector>

#include "protocol/referral_reward_info.h"
#include "ui/UIWindow.h"

class HeldMoney;
namespace engine {
class Button;
class Text;
}  // namespace engine

class UIFacebookInviteRewardPanel : public UIWindow {
public:
    using Rewards = std::vector<vazizo::referral_reward_info>;

    // Set by the scene
    engine::Ref<engine::Text> tfDescr, tfAmount, tfChallenge;
    engine::Ref<engine::SceneObject> iconProduct, collectFx, collectBtn, closeBtn;
    engine::Ref<engine::Button> challengeBtn;

    static std::string Description(const Rewards& rewards);

    void OnShow(const Rewards& friendsInviteRewardList);
    void OnHide() override { newFriends_.clear(); }
    void OnDisable() override { OnForcedRemove(); }  // however it was closed
    void OnForcedRemove();                           // gives the reward too
    void ClosePopupInternal() { Close(); }

    void Signal_OnCollectRelease();
    void Signal_OnChallengeRelease();
    void Signal_OnCloseRelease() override;
    void OnBackButtonAction() override;

private:
    void OnLeft() override;
    engine::Routine CollectCoroutine();
    engine::Routine ChallengeCoroutine();
    void OpenFriendsPanel();

    std::vector<std::string> newFriends_;
    std::vector<std::shared_ptr<HeldMoney>> prizes_;  // until they are collected
};
