#pragma once
// The card of an item. A press puts it on, or takes it off. While its package loads, a spinner stands for the icon.
#include <string>

#include "customization/types.h"
#include "economy/rewards/ItemIcon.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

namespace engine {
class Graphic;
class Text;
}  // namespace engine

class UICustomizationItemData : public engine::Component {
public:
    // Set by the scene
    engine::Ref<engine::SceneObject> commonGo, premiumGo, vipGo, officialKitGo, disequipGo, loadingGO, unwearableTapGo;
    engine::Ref<engine::SceneObject> selectedStroke, newGo, womanOnly, manOnly;
    engine::Ref<engine::UIImage> officialKitLogo, loadingSpinner, icon, iconTint, bg;
    engine::Ref<engine::RawImage> rawIcon;
    engine::Ref<engine::Text> tfIDDebug, tfNew, tfPremium, tfVip, tfUsing;
    float iconAppearanceAnimDuration = 0.1f, iconAppearanceMinDelay = 0.15f, spinnerAppearanceDelay = 0.85f;

    const CustomizationItemData* customizationItemData = nullptr;
    bool isDisequippable = false;  // its type has no fallback, so it can be taken off

    void Setup(const CustomizationItemData* customizationData, bool resetLoadingState);
    void UpdateStatus(const std::string& onlyForPackage, bool animateIcon);  // empty: for any package
    void FreeRenderTexture() { picture_.Release(rawIcon); }
    const CustomizationItemData* GetCustomizationItemData() const { return customizationItemData; }
    void Signal_OnPressed();

    void OnEnable() override { Appear(due_); }

private:
    enum class Appearance { None, Spinner, Icon };

    void ShowIcon(bool animate);
    void ShowLoading();
    void SetupIconPositions(engine::Graphic& mainIcon);
    void SetIconAlpha(float alpha);
    void Appear(Appearance appearance);  // now, or when the card shows
    engine::Routine FadeInSpinner();
    engine::Routine FadeInIcon();

    ItemIcon picture_;
    Appearance due_ = Appearance::None;
    engine::RoutineHandle appearing_;
    bool canAnimateLoadingIcon_ = false;
    double setupTime_ = 0;
};
