#pragma once
// The game's own types for promotions. They don't depend on the engine that runs the promotions.
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace engine {
class SceneObject;
}

namespace Brum_PromotionSystem {

class PromoDefinition;
using PromoDefinitions = std::vector<std::shared_ptr<const PromoDefinition>>;
using TextList = std::vector<std::string>;
using TextMap = engine::OrderedMap<std::string, std::string>;
using PromoFilter = std::function<bool(const std::string& promoId)>;

// What one promotion system is built from.
struct RawConfigurationData {
    std::string promoSystemId;
    std::string configString;  // an XML property list of offers
};

struct ActionTypes {
    static constexpr const char* Transaction = "transaction";
    static constexpr const char* Dismiss = "dismiss";
    static constexpr const char* Redirect = "redirect";
    static constexpr const char* Store = "store";
    static constexpr const char* Url = "url";
};

enum class ActionResult { Failure, Delayed, Success };

// A snapshot of a popup's action, for panels and buttons.
class PromoAction {
public:
    enum class ActionType { Transaction, Dismiss, Redirect, Store, Url, Unknown };

    PromoAction(std::string promoId, int index, std::string parameter, ActionType type)
        : promoId_(std::move(promoId)), index_(index), parameter_(std::move(parameter)), type_(type) {}

    const std::string& PromoId() const { return promoId_; }
    int Index() const { return index_; }  // within its popup
    const std::string& Parameter() const { return parameter_; }
    ActionType Type() const { return type_; }

private:
    std::string promoId_;
    int index_;
    std::string parameter_;
    ActionType type_;
};

// A local notification to schedule.
class PromoNotification {
public:
    enum class NotificationType { CloseToBegin, Active, CloseToEnd };

    PromoNotification(std::string textTag, int secondsDelay, NotificationType type)
        : textTag_(std::move(textTag)), secondsDelay_(secondsDelay), type_(type) {}

    const std::string& TextTag() const { return textTag_; }
    int SecondsDelay() const { return secondsDelay_; }  // from now
    NotificationType Type() const { return type_; }

private:
    std::string textTag_;
    int secondsDelay_;
    NotificationType type_;
};

class PromoLifecycleListener {
public:
    virtual ~PromoLifecycleListener() = default;
    virtual void NotifyActivation(const std::string& promoId, engine::SceneObject* content) = 0;  // nullptr: no bundle
    virtual void NotifyDeactivation(const std::string& promoId) = 0;
};

class PromoSystemContainerListener {
public:
    virtual ~PromoSystemContainerListener() = default;
    virtual void NotifyActivation(const std::string& promoSystemId, const std::string& promoId) = 0;
    virtual void NotifyDeactivation(const std::string& promoSystemId, const std::string& promoId) = 0;
};

}  // namespace Brum_PromotionSystem
