#include "screens/menu/more/LuckyShotSections.h"

#include "app/PlayerData.h"
#include "app/Translate.h"
#include "config/ConfigurationManager.h"
#include "economy/goods/ProductData.h"
#include "economy/goods/RezideDoVeda.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

DESCRIBE(HeaderSection) {
    FIELDS(titleBg, subtitleBg, subtitleText, titleFree, titlePremium, subtitleFree, subtitlePremium);
}
DESCRIBE(TitleSection) {
    FIELDS(star1, star2, line1, line2);
}
DESCRIBE(PlayButtonSection) {
    FIELDS(shotNumberLabel, line1, line2, shotNumberText);
}
DESCRIBE(BackgroundSection) {
    FIELDS(premium, free);
}
DESCRIBE(PrizeUiData) {
    FIELDS(prizeImage, stroke, prizeText, collected, notCollected, targetInner);
}
DESCRIBE(PrizeSection) {
    FIELDS(prizes, textFree, textPremium, strokeFree, strokePremium);
}

void HeaderSection::Dress(bool premium) {
    titleBg->SetColor(premium ? titlePremium : titleFree);
    subtitleBg->SetColor(premium ? subtitlePremium : subtitleFree);
    subtitleText->SetText(Translate(premium ? "lucky_shot_golden" : "lucky_shot_free"));
}

void TitleSection::Dress(bool premium) {
    Show(star1, premium);
    Show(star2, premium);
    line1->SetText(Translate(premium ? "lucky_shot_golden_desc" : "lucky_shot_desc"));
    line2->SetText(Translate("lucky_shot_desc2"));
    Show(line2, !premium);
}

void PlayButtonSection::Dress(bool premium) {
    const int owned = PlayerData::Instance()->premiumLuckyShotOwned;
    Owner().SetActive(true);
    line1->SetText(Translate("lucky_shot_play_1"));
    line2->SetText(Translate("lucky_shot_play_2"));
    Show(line2, !premium || owned < 1);
    Show(shotNumberLabel, premium && owned > 0);
    ShowNumber(shotNumberText, owned);
    if (premium && owned < 1) OfferPack();
}

void PlayButtonSection::OfferPack() {
    const auto pack = ConfigurationManager::Instance()->GetProductInfo(RezideDoVeda::GetLuckyShotProductId());
    if (!pack) engine::Log::Error("Golden shot product info is null!\n");
    line1->SetText(Translate("lucky_shot_x_shots", pack ? pack->amount : 3));
    if (pack)
        line2->SetText(
            Translate("spin_button_price", engine::Str(pack->price, " ", Translate("menu_" + pack->currency))));
    Show(line2, pack != nullptr);
}

void BackgroundSection::Dress(bool isPremium) {
    Show(premium, isPremium);
    Show(free, !isPremium);
}

void PrizeSection::Dress(bool premium) {
    for (PrizeUiData* prize : prizes) {
        prize->stroke->SetColor(premium ? strokePremium : strokeFree);
        prize->prizeText->SetColor(premium ? textPremium : textFree);
    }
}
