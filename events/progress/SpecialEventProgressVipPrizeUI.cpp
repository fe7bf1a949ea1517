#include "events/progress/SpecialEventProgressVipPrizeUI.h"

#include "engine/animation/Animator.h"
#include "engine/base/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/UIImage.h"
#include "events/progress/PrizeParts.h"
#include "ui/shell/UIData.h"
#include "ui/Show.h"

DESCRIBE(SpecialEventProgressVipPrizeUI, SpecialEventProgressUI) {
    FIELDS(containerByNumber, lockedGo, linkRt);
    METHODS(UnlockAnim, UnlockCollectAnim);
}

static constexpr const char* kVipStepError = "Error at setup of SpecialEventProgressVipPrizeUI - ";

static std::shared_ptr<const engine::Sprite> IconOfVipPrize(const SpecialEventReward& reward) {
    using Type = SpecialEventReward::Type;
    if (reward.type == Type::Cash) return UIData::Get()->GetHardCurrencyIconByQuantity(reward.quantity);
    if (reward.type == Type::Coins) return UIData::Get()->GetSoftCurrencyIconByQuantity(reward.quantity);
    if (reward.type == Type::ExtraItem) return PrizeParts::IconOfProduct(reward.id);
    engine::Log::Error(engine::Str(kVipStepError, "type ", engine::NameOf(reward.type), " not handled"));
    return nullptr;
}

void SpecialEventProgressVipPrizeUI::Setup(const SpecialEventPrize& rewards, bool locked, bool showLink) {
    const size_t count = rewards ? rewards->size() : 0;
    const bool hasContainer = count >= 1 && count <= containerByNumber.size();
    const auto icons = containerByNumber.at(hasContainer ? count - 1 : 0)->GetAllBelow<engine::UIImage>(true);
    if (icons.size() < count) return engine::Log::Error(engine::Str(kVipStepError, "rewardCount is ", count));

    if (hasContainer)  // hides the icons of an earlier Setup
        for (size_t i = 0; i < containerByNumber.size(); ++i) Show(containerByNumber[i], i + 1 == count);
    for (size_t i = 0; i < count; ++i)
        if (auto icon = IconOfVipPrize((*rewards)[i])) icons[i]->SetSprite(icon);
    Show(lockedGo, locked);
    Show(linkRt, showLink);
}

void SpecialEventProgressVipPrizeUI::UnlockAnim() {
    anim->Play("unlock");
}

void SpecialEventProgressVipPrizeUI::UnlockCollectAnim() {
    anim->Play("unlock_collect");
}
