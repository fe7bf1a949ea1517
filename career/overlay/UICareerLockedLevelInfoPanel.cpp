#include "career/overlay/UICareerLockedLevelInfoPanel.h"

#include "app/Translate.h"
#include "career/CareerStageData.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"
#include "ui/text/RtlTextEx.h"
#include "ui/UISound.h"

DESCRIBE(UICareerLockedLevelInfoPanel, UIWindow) {
    FIELDS(tfTitle, tfReachLevelPrefix, tfReachLevelPostFix, tfLevel, rootGo);
    METHODS(OnShow);
}

void UICareerLockedLevelInfoPanel::OnShow(std::shared_ptr<CareerStageData> stageData) {
    UISound::Click();
    const std::string sentence = Translate("achi_reach_level_desc");
    const size_t gap = sentence.find('$');
    const std::string prefix = sentence.substr(0, gap);
    std::string postfix = gap == std::string::npos ? "" : sentence.substr(gap + 1);
    if (postfix.size() > 1 && postfix[0] == '.') postfix.erase(0, 1);

    tfTitle->SetText(Translate("menu_locked"));
    tfReachLevelPrefix->SetText(prefix);
    tfReachLevelPostFix->SetText(postfix);
    ShowNumber(tfLevel, stageData->requiredLevel);

    const float nudge = postfix.empty() ? 20 : prefix.empty() ? -20 : 0;
    const float shift = (tfReachLevelPrefix->PreferredSize().x - tfReachLevelPostFix->PreferredSize().x) / 2 + nudge;
    engine::Vector3 place = rootGo->LocalPosition();
    place.x = RtlTextEx::IsCurrentLanguageRtl() ? -shift : shift;
    rootGo->SetLocalPosition(place);
    Enter();
}
