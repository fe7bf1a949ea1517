#include "economy/bags/UIBagCardSection.h"

#include "app/Translate.h"
#include "economy/bags/BagData.h"
#include "engine/scene/Type.h"
#include "engine/ui/Text.h"
#include "engine/ui/UIImage.h"
#include "ui/Show.h"

DESCRIBE(UIBagCardSection) {
    FIELDS(cardIcons, cardGlows, tfAmount, tfDesc);
}

void UIBagCardSection::Setup(const BagData& data, bool vip) {
    const int count = vip ? data.vipCards : data.premiumCards;
    for (size_t place = 0; place < cardIcons.size(); ++place) {
        Show(cardIcons[place], static_cast<int>(place) < count);
        Show(cardGlows[place], static_cast<int>(place) < count);
        cardGlows[place]->SetColor(cardColors[vip ? 2 : 1]);
    }
    tfAmount->SetText(engine::Str("x", count));
    tfDesc->SetText(Translate(engine::Str("card_", vip ? "vip_" : "premium_", count == 1 ? "singular" : "plural")));
}
