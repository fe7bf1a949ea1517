#pragma once
// The wheel of prizes, with a free and a golden face. The server says what is won; the wheel then stops on it.
// Sources: UIWheelPanel (showing, faces, spinning), _Prize (what follows a spin).
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/state/AppState.h"
#include "economy/wheel/SpinPrize.h"
#include "engine/scene/PerRun.h"
#include "ui/UIWindow.h"

class CountdownShower;
class SpinWheelGlowController;
class UISpinAndWinWheel;
class UIWheelLights;
namespace engine {
class AudioSource;
class Button;
class ClipPlayer;
class ParticleSystem;
class Text;
class UIImage;
}  // namespace engine

struct SpinAndWinBagReward;

class UIWheelPanel : public UIWindow {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using SpinPrize = SpinAndWinData::SpinPrize;

    static inline engine::PerRun<bool> NoEnterAnim;  // after a spin that failed

    // Set by the scene
    engine::Ref<UISpinAndWinWheel> wheel;
    std::vector<Object> freeLook, goldLook;  // what shows on one face only
    engine::Ref<UIWheelLights> lightsFree, lightsGold;
    engine::Ref<SpinWheelGlowController> glowFree, glowGold;
    engine::Ref<engine::UIImage> pointer, prizeIcon;
    std::shared_ptr<const engine::Sprite> pointerFree, pointerGold;
    engine::Ref<engine::ClipPlayer> pointerAnim, panelAnim, prizeAnim;
    engine::Ref<engine::AudioSource> wheelAudio;
    engine::Ref<engine::Button> btSpin, btSpinFree, btBack, btCollect, btOpen;
    Object btInfo, footer, currencyBarPlaceholder, spinsBadge, spinGlow, arcGlow;
    engine::Ref<engine::Text> tfSpins, tfPrizeValue;
    engine::Ref<CountdownShower> nextFreeSpin;  // on the gold face
    engine::Ref<engine::ParticleSystem> starFx, coinsFx, cashFx, bagFx, collectFx;

    void OnShow() override;
    void OnHide() override;
    void OnForcedRemove();
    void UpdateInterface();
    void OnFreeSpinAvailable();

    void FreezeButtons();
    void UnfreezeButtons();
    void StartWheel();
    void StopWheel(int index);

    // The server's answer. `isBag`: the prize is a timed bag.
    void OnSpinResult(const std::string& type, int amount, bool freeSpin, bool isBag,
                      const SpinAndWinBagReward& bagReward);
    void OnSpinResultFail();

    // Called by the wheel
    void OnActualItemChanged(int index);
    void OnWheelLerpToResultStarted();
    void OnWheelEnd();

    void Signal_OnSpinRelease();
    void Signal_OnBackRelease();
    void Signal_OnInfoRelease();
    void Signal_OnCollectPrizeRelease();
    void Signal_OnOpenBagReleaseRelease();
    void Signal_OnFacebookShareRelease();
    void OnBackButtonAction() override;

    bool IsFreeFace() const { return freeSpin_; }
    const SpinPrize& PrizeUnderPointer() const;
    static std::string PrizeLabel(const SpinPrize& prize);

    void OnFrame() override;
    void OnDisable() override;

private:
    void OnEntered() override { TellPage("OnWheelPanelAppeared"); }
    void OnLeft() override;
    void ClosePopupInternal();
    void TellOfLeaving();
    void StopSounds();
    void StopWheelMusic();
    static void ReportStep(const char* minorState);

    void ShowFace(bool free);
    void SetupWheelItemsConfiguration(bool free);
    void SetupWheelGfx(bool free);
    void ShowOwnedSpins(int count);
    void StartPanelRot(bool toFree);
    engine::Routine TurnPanel(bool toFree);
    UIWheelLights& Lights() const { return *(freeSpin_ ? lightsFree : lightsGold); }
    void CullWheelItems(int index);
    void WriteMissingPrize();
    void FlickAtPegs();
    void AnimateSpinButtons();

    engine::Routine EndOfSpin();
    engine::Routine ChooseNextFace();
    void FillPrizePopup();
    engine::ParticleSystem& PrizeFx() const;
    void SendShotAchievementEvent() const;
    void Collect();
    void SendFlyers() const;
    engine::Routine Share();
    std::string ShareMessage() const;

    std::vector<SpinPrize> spinPrizesOnWheel_;
    SpinPrize wantedSpinPrize_;
    engine::RoutineHandle sequence_, panelTurn_;
    std::optional<StateManagement::State> previousAppState_;
    float wheelRotOnStartSpin_ = 0;
    int lastPeg_ = 0;             // the last one that passed the pointer
    double wheelStartTimer_ = 0;  // real time
    float spinBtnScale_ = 1;
    bool freeSpin_ = false, spinRequested_ = false, spinResponceReceived_ = false, musicLowered_ = false;
    bool haveToOverrideWheelItemResult_ = false;  // the prize isn't on the wheel yet
    bool prizeCollected_ = true, startRemoveMsgSent_ = true;
    bool freeSpinAvailableAfterGoldSpinCredit_ = false;  // a free one was waiting when the last golden spin was used
};
