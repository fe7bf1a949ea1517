#include "events/cups/CupBadge.h"

#include "engine/ui/UIImage.h"
#include "events/SpecialEventDataSO.h"
#include "ui/scrollers/UISliderElement.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

void ShowCupBadge(engine::UIImage* avatar, UISliderElement* badge, const SpecialEventDataSO* design,
                  SpecialEventCup cup) {
    if (avatar) avatar->SetSprite(UIData::OwnAvatar());
    Show(badge, design);
    if (badge && design)
        badge->SetNewContent({design->Logo, 0, design->BadgeColorOf(cup), cup == SpecialEventCup::Gold}, 0);
}
