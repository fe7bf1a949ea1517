#include "promotions/game/panels/PromoTexts.h"

#include "app/LocalizationManager.h"
#include "app/Translate.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "progression/tutorial/TutorialManager.h"
#include "ui/effects/UIDisableFxForPanelOrPopup.h"
#include "ui/Press.h"
#include "ui/Show.h"

using namespace engine;

DESCRIBE_RECORD(promo::TextToTranslate) {
    FIELDS(label, translationId);
}

void promo::TranslateAll(const std::vector<TextToTranslate>& texts) {
    for (const TextToTranslate& text : texts) ShowText(text.label, Translate(text.translationId));
}

void promo::ShowLanguageVariant(const std::vector<Ref<SceneObject>>& variants) {
    const LocalizationManager& texts = *LocalizationManager::Instance();
    std::string language = Lower(texts.CurrentLangId());
    if (!texts.LanguageIsDefined(language, true)) language = language.substr(0, 2);
    for (const Ref<SceneObject>& variant : variants)
        if (variant) variant->SetActive(language.starts_with(variant->Name()));
}

void promo::KeepParticlesWith(ParticleSystem* particles, const SceneObject* window) {
    if (auto* guard = particles && window ? particles->Get<UIDisableFxForPanelOrPopup>() : nullptr)
        guard->siblingIdx = window->SiblingIndex();
}

bool promo::MayPressOffer() {
    const TutorialManager* tutorial = TutorialManager::Get();
    return Press(Gate::Inputs, "") && (!tutorial || tutorial->GetStateDone(TutorialStates::OpenTimedBagsTutorial));
}
