#pragma once
// What lies over the career's map: money, medals, lives, the chapter's name, friends, and the celebration of a chapter.
#include <memory>

#include "engine/scene/PerRun.h"
#include "engine/scene/Routine.h"
#include "engine/ui/RectTransform.h"
#include "net/IConnectionStateListener.h"
#include "ui/UIMenuPage.h"

class AnimatedTextUpdater;
class Career3DProgressBar;
class CareerTextAnimator;
class UICareerFriend;
struct CareerChapterUiData;
namespace engine {
class Animator;
class CanvasGroup;
}  // namespace engine

class UICareer3DPage : public UIMenuPage, public IConnectionStateListener, public engine::SizeListener {
public:
    static inline engine::PerRun<bool> canTap;  // screens that block the map clear it, and set it again; see CanTap()

    // Set by the page that leads here
    static inline engine::PerRun<bool> fromMain;
    static inline engine::PerRun<bool> FromReward;  // the player comes from a match: the map shows what has changed
    static inline engine::PerRun<bool> LifeLostQuitting;  // the player has left that match, which costs a life
    static inline engine::PerRun<bool> NoEnterAnim;

    // Set by the scene
    engine::Ref<engine::Animator> anim;
    engine::Ref<Career3DProgressBar> progressBar;
    engine::Ref<AnimatedTextUpdater> MedalsCounterText;
    engine::Ref<engine::SceneObject> healthBarAnchor;
    std::vector<engine::Ref<UICareerFriend>> friendsAboveUi, friendsBellowUi;
    engine::Ref<engine::CanvasGroup> FullscreenPanel;  // of the celebration
    engine::Ref<CareerTextAnimator> stageTextAnimator, completedTextAnimator;
    engine::Ref<engine::CanvasGroup> completedTextCanvasGroup;
    engine::Ref<engine::SceneObject> FxPrefab, fxPlaceHolder;

    bool backButtonPressed = false;  // the map is unloaded when the page hides

    static bool CanTap();  // stages, friends and the map's drag take touches
    bool MapTakesTaps() const { return careerAvailable_ && CanTap(); }
    void ShowCareer();                                                         // once the map is loaded
    std::shared_ptr<CareerChapterUiData> GetCurrentVisualizedChapter() const;  // or nullptr
    void UpdateFriendsAboveAndBelow();
    void ResetViewOnPlayer();
    void OfferGoods(bool offered);  // enables the buttons to the shop and to lives; off while the map is animated
    void HoldCrowdSoundUntil(double time) { crowdSoundEnd_ = time; }  // another screen plays it
    // Celebrates a completed chapter. When that has ended, the map's animation goes on.
    void AnimateFinalText(const std::string& stageName, const std::string& completedName, float delay);

    void Signal_OnShow() override;
    void Signal_OnHide() override;
    void Signal_OnBackRelease();

    // Messages
    void OnPlayerAvatarReceived();
    void OnShopPopupAppearing();
    void OnShopPopupAppeared();
    void OnShopPopupRemoved();
    void OnSoftCurrencyPlusRelease();
    void OnHardCurrencyPlusRelease() { OnSoftCurrencyPlusRelease(); }
    void OnConnectionToServerDone() { Signal_OnShow(); }
    void OnConnectionAcquired() override {}
    void OnConnectionLost(bool requested) override;

    void OnFrame() override;
    void OnSizeChanged() override;
    void OnDisable() override;
    void OnEnd() override;

private:
    void OnLeaving(const std::string& pageName) override;
    bool HasLeft() const override;
    void PageInitialize();
    void OnFirstUpdate();
    engine::Routine FinalText(std::string stageName, std::string completedName, float delay);
    engine::Routine FadeBackdrop(float from, float to, float duration);
    engine::Routine StampCompletedText();
    void HideFinalText();

    bool pageInitialized_ = false, careerAvailable_ = false, firstUpdate_ = false;
    double crowdSoundEnd_ = -1;  // game time
    int shownMedals_ = 0;
    std::shared_ptr<CareerChapterUiData> currentChapter_;
    engine::RoutineHandle finalText_;
    engine::Ref<engine::SceneObject> fxInstance_;
};
