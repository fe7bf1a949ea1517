#pragma once
#include <string>

namespace Brum_PromotionSystem {

class CarouselItemDeactivationListener {
public:
    virtual void OnItemDeactivated(const std::string& itemId, bool advanceForward) = 0;

protected:
    ~CarouselItemDeactivationListener() = default;
};

// An item of a Carousel. It decides itself how long it is shown.
class CarouselItem {
public:
    explicit CarouselItem(std::string itemId, int priority = 0) : itemId_(std::move(itemId)), priority_(priority) {}
    virtual ~CarouselItem() = default;

    const std::string& ItemId() const { return itemId_; }
    int Priority() const { return priority_; }  // higher ones come first
    void SetDeactivationListener(CarouselItemDeactivationListener* listener) { deactivationListener_ = listener; }

    virtual std::string ToString() const { return itemId_ + " - " + std::to_string(priority_); }
    virtual void NotifyActivation(bool advanceForward) = 0;  // it has become the current one
    virtual void ResetLogic() = 0;                           // these three concern its timing
    virtual void PauseLogic() = 0;
    virtual void ResumeLogic() = 0;
    virtual void Update(float deltaTime) = 0;
    virtual void DeactivateImmediately() = 0;  // it must call OnDeactivated
    virtual void Dispose() = 0;                // it is removed for good

protected:
    void OnDeactivated(bool advanceForward) {
        if (deactivationListener_) deactivationListener_->OnItemDeactivated(itemId_, advanceForward);
    }

private:
    std::string itemId_;
    int priority_;
    CarouselItemDeactivationListener* deactivationListener_ = nullptr;
};

}  // namespace Brum_PromotionSystem
