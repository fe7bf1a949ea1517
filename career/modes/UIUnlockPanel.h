#pragma once
// Announces what a new level has unlocked. When it closes, the results page goes on.
#include <vector>

#include "engine/scene/PerRun.h"
#include "ui/UIWindow.h"

namespace engine {
class Button;
class ClipPlayer;
class Text;
}  // namespace engine

class UIUnlockPanel : public UIWindow {
public:
    static inline engine::PerRun<std::vector<int>> itemIdList;

    // Set by the scene
    engine::Ref<engine::Text> tfTitle, tfDescr, tfShareFacebook, tfShareTweet, tfContinue;
    engine::Ref<engine::SceneObject> ShopBallItemPrefab, Item1Root, Item2Root, collectFxPlaceholder, collectFxPrefab;
    engine::Ref<engine::Button> continueBtn, shareOnFacebookBtn, shareOnTwitterBtn;
    engine::Ref<engine::ClipPlayer> internalAnim;

    static void Setup(std::vector<int> itemIds) { *itemIdList = std::move(itemIds); }

    void OnShow() override;
    void Signal_OnContinueRelease();
    void Signal_ShareOnFacebookRelease();
    void Signal_ShareOnTweetRelease();
    void OnBackButtonAction() override;

    void OnCreate() override;

private:
    void OnLeft() override;
    engine::Routine HoldContinueBack();

    engine::Ref<engine::SceneObject> collectFx_;
};
