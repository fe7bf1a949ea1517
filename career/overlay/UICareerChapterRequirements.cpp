#include "career/overlay/UICareerChapterRequirements.h"

#include "app/Translate.h"
#include "career/CareerChapterData.h"
#include "engine/base/Text.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"

using namespace engine;

DESCRIBE(UICareerChapterRequirements) {}

void UICareerChapterRequirements::OnCreate() {
    requiresScaleOrig_ = Owner().FindChild("medals/tfRequires")->LocalScale();
}

void UICareerChapterRequirements::Setup(const CareerChapterData& chapter) {
    if (chapter.thisSessionRequiredStars < 1) return;
    SceneObject& medals = *Owner().FindChild("medals");
    const std::string words = Translate("menu_requires");
    for (const std::string layer : {"", "Stroke"}) {  // outlined texts have no "Stroke" label
        if (SceneObject* label = medals.FindChild("tfRequires" + layer)) {
            label->SetLocalScale(requiresScaleOrig_ * (Utf16Length(words) > 11 ? 0.75f : 1));
            label->Get<Text>()->SetText(words);
        }
        if (SceneObject* amount = medals.FindChild("tfAmount" + layer))
            amount->Get<Text>()->SetText(Str("x", chapter.thisSessionRequiredStars));
    }
    medals.SetActive(true);
}
