#pragma once
// What the two pages after a season have in common: the event's name and pictures, and what the player did for his
// country.
#include <vector>

#include "engine/draw/effects/ParticleValues.h"
#include "events/league/LeagueEvent.h"
#include "events/league/LeagueWidgets.h"
#include "ui/UIMenuPage.h"

class RtlTextEx;
class UICustomVerticalGroup;
class UIElasticInAndOut;
namespace engine {
class Animator;
class ParticleSystem;
}  // namespace engine

class UIWCResultsPage : public UIMenuPage {
public:
    using Object = engine::Ref<engine::SceneObject>;
    using Label = engine::Ref<engine::Text>;
    using Image = engine::Ref<engine::UIImage>;
    struct CountryColors {
        std::string countryCode;
        engine::ParticleColor colors;
    };

    // Set by the scene
    engine::Ref<engine::Animator> anim;
    engine::Ref<UICustomVerticalGroup> verticalGroup;
    engine::Ref<UIElasticInAndOut> panelSlide, backButtonSlide;
    Object root, loading, topSpacer, logoContainer, smallLogoContainer, fireworksPlaceholder;
    engine::Ref<RtlTextEx> eventName;
    Label endLabel;
    std::vector<Image> logoBgs;
    Image logo, smallLogo, bannerImage;
    std::vector<CountryColors> countryColors;  // of the confetti; countries that aren't listed get the first

    Image userAvatar, userFlag;
    Label countryName, countryRank, userRank, userPoints;  // the player's own rank is optional
    Object loadingAvatar, contribution, noContribution;

    std::shared_ptr<SpecialEventDescription> visibleEvent;  // the event that is shown; reset when the page closes

    void SetVisibleEvent(const std::shared_ptr<SpecialEventDescription>& description) { visibleEvent = description; }
    virtual void ConfigureWithoutCollect();
    void DisableAll() { ShowContent(false); }
    void ActivateAll() { ShowContent(true); }

    virtual void OnExtraDataLoaded(const std::string& packageName, league::ExtraData data);
    void OnAvatarReceived(const league::Picture& sprite, const std::string& url);
    void OnAvatarFailedReceived(const std::string& url) { OnAvatarReceived(nullptr, url); }

    void OnDisable() override { visibleEvent = nullptr; }

protected:
    virtual std::string ExpectedPackage() const = 0;
    virtual void ShowExtraData(const league::ExtraData& data);
    virtual void ApplyDesign(const SpecialEventDataSO& design);

    void PlayEntrance() const;
    void ShowEvent();  // its name and pictures, and the player's money
    void SetupUser();
    void ShowLargeLogo(bool large) const;
    void Slide(bool out, bool thenIn = false) const;
    void GoHome(ISpecialEventStateListener* cupListener);

    // A copy of the template, playing; nullptr without a template.
    static engine::ParticleSystem* PlayEffect(const engine::SceneObject* effect, engine::SceneObject* placeholder,
                                              const engine::ParticleColor* color = nullptr);
    static void RemoveEffect(engine::Ref<engine::ParticleSystem>& effect);
    const engine::ParticleColor* WinnerColors() const;

    std::string winningCountry_;

private:
    void ShowContent(bool shown) const;

    std::string avatarUrl_;
};
