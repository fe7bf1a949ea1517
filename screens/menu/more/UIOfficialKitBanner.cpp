#include "screens/menu/more/UIOfficialKitBanner.h"

#include <algorithm>
#include <string>

#include "app/PlayerData.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "customization/catalogue/OfficialKitDescription.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"
#include "ui/text/TextBestFitEqualizer.h"

DESCRIBE(UIOfficialKitBanner) {
    FIELDS(ownedRibbonImg, tfRibbonLabel, descriptionTexts, textsEqualizer);
    METHODS(SetupBanner);
}

void UIOfficialKitBanner::SetupBanner(std::shared_ptr<OfficialKitDescription> data) {
    if (textsEqualizer) textsEqualizer->RequestReset();
    internalData_ = std::move(data);
    if (internalData_) {
        const std::vector<std::string>& keys = internalData_->localizedTextsIds;
        for (size_t i = 0; i < std::min(keys.size(), descriptionTexts.size()); ++i)
            if (!keys[i].empty()) descriptionTexts[i]->SetKey(keys[i]);
    }
    if (textsEqualizer) textsEqualizer->RequestEqualize();
    Show(ownedRibbonImg, IsOwned());
    tfRibbonLabel->SetKey("shop_owned");
    ownedRibbonImg->SetSprite(UIData::Get()->shopBannerRibbonSprite);
}

bool UIOfficialKitBanner::IsOwned() const {
    if (!internalData_) return false;
    const auto* pieces =
        CharacterCustomizationManager::Get()->GetCustomizationItemsOfOfficialKit(internalData_->hash());
    return pieces && std::ranges::any_of(*pieces, [](const CustomizationItemData* piece) {
               return PlayerData::Instance()->OwnProduct(piece->id);
           });
}
