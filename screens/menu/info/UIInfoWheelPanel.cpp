#include "screens/menu/info/UIInfoWheelPanel.h"

#include "config/ConfigurationManager.h"
#include "economy/wheel/SpinPrize.h"
#include "economy/wheel/UIWheelInfoPrizeItem.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/Text.h"
#include "ui/Show.h"

DESCRIBE(UIInfoWheelPanel, UIWindow) {
    FIELDS(tfTitle, rowTemplate, itemsParent, filler);
    METHODS(OnShow, Signal_OnContinueRelease);
}

void UIInfoWheelPanel::OnShow(bool freeSpin) {
    const ConfigurationManager& configuration = *ConfigurationManager::Instance();
    const auto& prizes = freeSpin ? configuration.GetSpinPrizesFree() : configuration.GetSpinPrizes();
    tfTitle->SetKey(freeSpin ? "spin_info_free_title" : "spin_info_gold_title");
    while (wheelInfoPrizeList_.size() < prizes.size()) {
        engine::SceneObject* row = engine::World::Clone(*rowTemplate, itemsParent);
        row->SetName(engine::Str("info_", wheelInfoPrizeList_.size()));
        wheelInfoPrizeList_.emplace_back(row->Get<UIWheelInfoPrizeItem>());
    }
    for (size_t i = 0; i < wheelInfoPrizeList_.size(); ++i) {
        Show(wheelInfoPrizeList_[i], i < prizes.size());
        if (i < prizes.size()) wheelInfoPrizeList_[i]->Setup(prizes[i]);
    }
    Show(filler, prizes.size() % 2 == 1);
    filler->SetAsLastSibling();
    Enter();
}
