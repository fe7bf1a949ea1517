#pragma once
// A badge in a carousel. After its cooldown it plays its exit animation, and the next one follows. A single one stays.
#include "promotions/game/carousel/Carousel.h"

class VazizoPromoCarouselItem : public Brum_PromotionSystem::CarouselItem {
public:
    using Carousel = Brum_PromotionSystem::Carousel;

    float Cooldown() const { return cooldown_; }
    void SetExitAnimDuration(float seconds);
    void RequestNextItem(bool advanceForward);  // ignored during its exit animation
    void Deactivate(bool advanceForward);

    void NotifyActivation(bool advanceForward) override;
    void ResetLogic() override;
    void PauseLogic() override { logicIsPaused_ = true; }
    void ResumeLogic() override { logicIsPaused_ = false; }
    void Update(float deltaTime) override;
    void DeactivateImmediately() override { Deactivate(true); }
    void Dispose() override {}

protected:
    VazizoPromoCarouselItem(std::string itemId, int priority, float cooldown, const Carousel& carousel,
                            float exitAnimDuration)
        : CarouselItem(std::move(itemId), priority),
          carousel_(carousel),
          cooldown_(cooldown),
          exitAnimDuration_(exitAnimDuration) {}

    virtual void ShowBadge(bool advanceForward) = 0;
    virtual void TriggerBadgeExitAnimation(bool advanceForward) = 0;
    virtual void HideBadge() = 0;

private:
    const Carousel& carousel_;
    float cooldown_, exitAnimDuration_, remainingTime_ = 0;  // seconds
    bool triggeredExitAnim_ = false, willAutomaticallyAdvanceForward_ = true, logicIsPaused_ = false;
};
