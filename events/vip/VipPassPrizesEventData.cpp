#include "events/vip/VipPassPrizesEventData.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "core/text/StringUtils.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/catalogue/CustomizationItemData.h"
#include "engine/scene/Type.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "events/SpecialEventDescription.h"
#include "events/SpecialEventExtraDataSO.h"
#include "events/SpecialEventsDownloadsManager.h"
#include "events/SpecialEventsManager.h"
#include "ui/motion/UIRotator.h"
#include "ui/shell/SpriteDatabase.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE_RECORD(VipPassPrizesEventData::PrizeGraphicData) {
    FIELDS(root, claim, prizeAmount, icon, rotatorEffect);
}
DESCRIBE(VipPassPrizesEventData) {
    FIELDS(titleGraphic, title, prizes);
    type.Needs<engine::LayoutElement>();
}

bool VipPassPrizesEventData::Setup(const SetupData& data) {
    cachedData_ = data;
    const bool hasPrizes = data.type == SetupData::Type::Prizes;
    Show(titleGraphic, hasPrizes);
    title->SetColor(hasPrizes ? prizesTitleColor : unlimitedAttemptsTitleColor);
    Get<engine::LayoutElement>()->SetPreferredHeight(hasPrizes ? kPrizesHeight : kAttemptsHeight);
    if (!hasPrizes) {
        ShowAttempts();
    } else if (!ShowPrizes()) {
        Owner().DestroyNow();
        return false;
    }
    return true;
}

void VipPassPrizesEventData::ShowAttempts() {
    title->SetText(Translate("vip_pass_panel_unlimited_attempts"));
    for (const PrizeGraphicData& slot : prizes) Show(slot.root, &slot == &prizes.front());
    Show(prizes.front().claim, true);
    Show(prizes.front().prizeAmount, false);
    prizes.front().icon->SetSprite(UIData::Get()->infiniteLives);
}

bool VipPassPrizesEventData::ShowPrizes() {
    const auto event = SpecialEventsManager::Get()->GetEvent(cachedData_.eventId);
    const auto extra = ExtraData();
    const std::string phase = extra ? extra->GetLocalizationById("phase_text") : "";
    if (event) title->SetText(Translate(phase.empty() ? event->nameId : phase));

    bool showsAny = false;
    for (size_t i = 0; i < prizes.size(); ++i) {
        const auto& products = cachedData_.products;
        const bool isShown = i < products.size() && (products[i].canBeClaimed || !cachedData_.showOnlyProductsToClaim);
        Show(prizes[i].root, isShown);
        if (isShown) ShowPrize(prizes[i], products[i]);
        showsAny = showsAny || isShown;
    }
    return showsAny;
}

void VipPassPrizesEventData::ShowPrize(const PrizeGraphicData& slot, const SpecialEventVipReward& reward) {
    const bool isItem = PlayerData::ProductIsCustomizationItem(reward.id);
    const bool isMoney = PlayerData::ProductIsSoftCurrency(reward.id) || PlayerData::ProductIsHardCurrency(reward.id);
    Show(slot.claim, reward.canBeClaimed && !cachedData_.showOnlyProductsToClaim);
    Show(slot.prizeAmount, !isItem);
    slot.prizeAmount->SetText(isMoney ? Vosk::Core::StringUtils::FormatGroupSeparator(reward.quantity)
                                      : engine::Str(PlayerData::ProductIsBag(reward.id) ? "x" : "", reward.quantity));

    UIData::Picture picture;
    if (!isItem) {
        picture = UIData::Get()->GetSpriteById(reward.id, reward.quantity);
    } else if (const auto extra = ExtraData()) {
        if (const auto* item = CharacterCustomizationManager::Get()->GetCustomizationItem(reward.id))
            picture = extra->GetSpriteById(item->tag);
    } else {
        AskForExtraData();
    }
    slot.icon->SetSprite(picture ? picture : SpriteDatabase::GetResource("loading"));
    slot.icon->Owner().SetLocalAngles({});
    slot.rotatorEffect->rotationSpeed = picture ? 0 : 100;
}

std::string VipPassPrizesEventData::ExtraPackageName() const {
    const auto event = SpecialEventsManager::Get()->GetEvent(cachedData_.eventId);
    return event ? event->extraDataPackageName : "";
}

std::shared_ptr<const SpecialEventExtraDataSO> VipPassPrizesEventData::ExtraData() const {
    return SpecialEventsManager::Get()->GetExtraDataIfPresent(ExtraPackageName());
}

void VipPassPrizesEventData::OnExtraDataLoaded(const std::string& packageName,
                                               std::shared_ptr<SpecialEventExtraDataSO>) {
    if (packageName == ExtraPackageName()) ShowPrizes();
}

void VipPassPrizesEventData::OnEnd() {
    if (SpecialEventsManager* events = SpecialEventsManager::Get()) events->OnExtraDataLoaded.Remove(this);
}

void VipPassPrizesEventData::AskForExtraData() {
    const std::string package = ExtraPackageName();
    if (package.empty() || std::exchange(awaitsExtraData_, true)) return;
    SpecialEventsManager::Get()->OnExtraDataLoaded.Add(this, &VipPassPrizesEventData::OnExtraDataLoaded);
    SpecialEventsDownloadsManager::Get()->SetRequestAsDownloadable(package, true);
    SpecialEventsDownloadsManager::Get()->SetRequestLoadInRam(package, true);
}
