#pragma once
// The background of the menu pages: a picture, the game's logo, and decorations for some pages. It has a state for each
// kind of page.
#include <memory>
#include <optional>
#include <string_view>

#include "core/FSMObject.h"
#include "core/Manager.h"
#include "engine/base/Math.h"
#include "engine/scene/Routine.h"

namespace engine {
class Camera;
class CanvasGroup;
class Graphic;
class Material;
}  // namespace engine

// Marks the camera that draws the background.
class UIBackgroundCamera : public Manager<UIBackgroundCamera> {};

class UIBackgroundController : public engine::Component {
public:
    enum class States {
        None,
        Offgame_MainPage,
        Offgame_OtherPage,
        Offgame_CustomizePage,
        Offgame_OpenBagPage,
        Offgame_HubPage,
        Offgame_ChallengeTiersPage,
        Offgame_CharacterPage,
        Offgame_PlayWithFriendsPage
    };

    // Set by the scene; all are optional
    engine::Ref<engine::SceneObject> background, backgroundBags;
    engine::Ref<engine::CanvasGroup> logoCanvasGroup;
    engine::Ref<engine::SceneObject> rewardElementsGO, matchmakingElementsGO, hubElementsGO;
    std::shared_ptr<engine::Material> standardMat, vipTournamentMat;  // the latter turns gold as _Threshold goes to 1
    engine::Ref<engine::Graphic> bgImage;

    static UIBackgroundController* Instance();

    States State() const { return fsm_.State(); }
    void SetState(States state);                                      // ignored if it is the current one
    static std::optional<States> StateOfPage(std::string_view page);  // none: the state stays

    void PauseRendering();  // for pages that cover the whole screen
    void ResumeRendering();
    void DisableElementsForFPS();
    void ReEnableElementsForFPS();

    void SetStandardMaterial();
    void SetVipTournamentMaterial();
    void TriggerVipTournamentAnimation();

    void StartBgColorInterp(const engine::Color& endColor, float duration);  // seconds of game time
    void ShowLogo(bool shown);
    void StartLogoColorInterp(float endAlpha, float duration);

    void EnterGameModeMenu();
    void HideGameModeMenu() { EnterGameModeMenu(); }
    engine::Graphic* HubLight() const;  // over the hub's figures; may be none
    engine::Routine FadeHubLight(engine::Color color, float seconds);
    void OnHubPageStrikerRelease();  // taps on the hub's two figures open their kits
    void OnHubPageGoalkeeperRelease();

    void OnCreate() override;
    void OnStart() override;
    void OnLateFrame() override { fsm_.Update(); }

private:
    template <class T>
    struct Fade {
        T from{}, to{};
        double startTime = -1;
        float duration = 0;
        template <class Show>
        void Update(const Show& show);
    };
    void AddStates();
    void ShowBackground(bool shown);
    void SetLogoAlpha(float alpha);  // at once
    void EnterPlainPage();
    void UpdateBgColorInterp();
    void UpdateLogoColorInterp();
    void UpdateFades();
    engine::Camera* Camera();
    engine::Routine StandardToVipAnimation();

    Vosk::Core::FSMObject<UIBackgroundController*, States> fsm_;
    engine::Ref<engine::CanvasGroup> backgroundCanvas_;
    engine::Ref<engine::Graphic> backgroundImage_;
    engine::Ref<engine::Camera> bgCamera_;
    Fade<engine::Color> colorFade_;
    Fade<float> logoFade_;
    bool logoWasActive_ = false;
};
