#pragma once
// A promotion system on a clock that is set by hand.
#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "promotions/engine/config/Utils.h"
#include "promotions/engine/offers/PromotionOffer.h"
#include "promotions/engine/PromotionSystem.h"
#include "promotions/engine/triggers/DateUtils.h"
#include "tests/promotions/engine/Configurations.h"

namespace tessaron::promotionsystem {

using namespace configurations;

constexpr double kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;

inline Value Configured(const std::string& json) {
    return PropertyList::Read(Plist(json));
}

// "2030-01-15 09:00:00" as engine time; "never" is -1.
inline double At(std::string text) {
    if (text == "never") return kNoTime;
    text[10] = 'T';
    return DateUtils::getUnixTimestamp(*PropertyList::ToDate(Configured("'@" + text + "Z'")));
}

class Host : public IPromotionPersistanceDelegate, public IPromotionActionDelegate {
public:
    std::unique_ptr<PromotionSystem> system;
    std::string configuration, saved;
    int saves = 0;
    PromotionActionDelegateReturnType answer = PROMOTION_ACTION_RETURN_TYPE_SUCCESS;

    explicit Host(std::initializer_list<std::string> offers, const std::string& time = "2030-01-15 09:00:00") {
        configuration = Offers(offers);
        Restart(time);
    }

    // As after a crash: nothing is saved first.
    void Restart(const std::string& time) {
        system = std::make_unique<PromotionSystem>();
        system->initWithOffersConfiguration(Utils::convertPlist(configuration), this, this, "player");
        SetClock(time);
    }
    void SetClock(const std::string& time) { system->SetCurrentTimestamp(At(time)); }
    void Pass(double span) { system->SetCurrentTimestamp(system->CurrentTimestamp() + span); }
    void Post(const std::string& event) {
        system->postEvent(event, {});
        Pass(0);
    }
    void Press(const std::string& offer) {
        system->runPopUpAction(offer + "_action", offer, nullptr);
        Pass(0);
    }

    PromotionOffer& operator[](const std::string& name) { return *system->getOfferFromId(name); }
    std::string State(const std::string& name) { return getTag((*this)[name].getOfferState()); }
    std::string Active() const {
        std::string names;
        for (const PromotionOffer* offer : system->getActiveOffers()) names += offer->Name();
        return names;
    }

    void saveData(const std::string& data) override {
        saved = data;
        ++saves;
    }
    std::string loadData() override { return saved; }
    PromotionActionDelegateReturnType executeAction(const std::string&, const PopupActionParametersVO&,
                                                    const OutcomeEvents&, const OutcomeEvents&) override {
        return answer;
    }
};

// Records the names of the events for which it is registered.
struct Ear {
    TextList heard;

    void Listen(IPromotionSystemBase& system, const std::string& event) {
        system.registerForEvent(event, this, EventCallback::Of<&Ear::Hear>(this));
    }
    void Hear(const PromoEvent& event) { heard.push_back(event.name); }
};

inline size_t Warnings(const engine::LogCapture& log) {
    return log.Lines(engine::LogLevel::Warning).size();
}

}  // namespace tessaron::promotionsystem
