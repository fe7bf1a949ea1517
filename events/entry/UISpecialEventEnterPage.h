#pragma once
// The entry page of a championship league: its art, the player's points, the table of countries, and his tickets.
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

class ActiveEventState;
class AnimatedTextUpdater;
class CountdownShower;
class LocalizedRtlText;
class UIElasticInAndOut;
struct SpecialEventExtraDataSO;
namespace engine {
class Button;
class CanvasGroup;
class ParticleSystem;
class Sprite;
class Text;
class UIImage;
}  // namespace engine

class UISpecialEventEnterPage : public engine::Component {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Image = engine::Ref<engine::UIImage>;

    static constexpr int CANNOT_ENTER_SECS = 600;               // with less time left, the player has to confirm
    static inline engine::PerRun<bool> ShouldShowProgressPage;  // as soon as the server has let the player in

    // Set by the scene
    engine::Ref<LocalizedRtlText> eventName, phaseTf, desc, endLabel, btEnterText, requiresLabel, requiresValue;
    engine::Ref<CountdownShower> endTimer;
    Object currencyBarPlaceholder, uiParticlePlaceHolder;
    std::vector<Image> logoBgs, tickets;
    Image cup, bannerImage;
    Object ticketsGO, btEnterCash, btEnterTickets, requiresPanel;
    engine::Ref<engine::Text> ticketsCount, btEnterValue;
    std::vector<engine::Ref<UIElasticInAndOut>> elasticIn;  // the second holds the table
    engine::Ref<engine::Button> enterBtn, lockedButton;
    engine::Ref<engine::CanvasGroup> enterBtnCanvas;
    std::vector<engine::Ref<engine::ParticleSystem>> decorationCardsRef;
    Object profileData, loadingAvatar, rankPanel, loading;
    engine::Ref<AnimatedTextUpdater> pointCount;
    Image userAvatar, userFlag;

    void Signal_OnShow();
    void Signal_OnHide();
    void Signal_OnBackRelease();
    void Signal_OnEnterRelease();
    void UserConfirm(bool confirm);
    void Signal_OnLockedRelease();
    void Signal_OnInfoRelease();

    void OnUserScoredPoints(int extraPoints);
    void OnEventUpdate();
    void OnExtraDataLoaded(const std::string& pckName, std::shared_ptr<SpecialEventExtraDataSO> dataSo);
    void OnVipPassBought();
    void OnAvatarReceived(const std::shared_ptr<const engine::Sprite>& avatarSprite, const std::string& requestedUrl);
    void OnAvatarFailedReceived(const std::string& requestedUrl) { OnAvatarReceived(nullptr, requestedUrl); }

    void OnCreate() override;
    void OnFrame() override;

private:
    void BringIn();
    void SlideIn() const;
    void StopSliding() const;
    void ShowTerms() const;
    void SetupUi();
    void ShowExtraData(const SpecialEventExtraDataSO& data) const;
    void SetupUser();
    void HandleEnterEvent();

    std::shared_ptr<ActiveEventState> activeEvent_;
    std::string avatarUrl_;  // the one requested last
    bool waitingForServerUpdate_ = false;
};
