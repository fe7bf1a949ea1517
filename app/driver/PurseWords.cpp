// The driver's word for money: whether the currency bar shows the saved balances.
#include "core/text/StringUtils.h"
#include "economy/currency/UICurrencyBar.h"
#include "engine/program/Driver.h"
#include "engine/ui/Text.h"
#include "localbackend/OfflineBackendService.h"
#include "ui/shell/CurrencyBarManager.h"

using Vosk::Core::StringUtils;

namespace {

const engine::DriverCondition balancedCondition("balanced", [](engine::Driver&, engine::Words&) {
    return [](std::string& found) {
        const OfflineBackendService* backend = OfflineBackendService::Instance();
        const UICurrencyBar* bar = CurrencyBarManager::Get() ? CurrencyBarManager::Get()->CurrencyBar() : nullptr;
        found = "there is no bar";
        if (!backend || !bar || !bar->Owner().IsActive()) return false;
        const std::string shown = bar->tfSoftCurrency->GetText() + " and " + bar->tfHardCurrency->GetText();
        const std::string saved = StringUtils::FormatGroupSeparator(backend->SavedCoins()) + " and " +
                                  StringUtils::FormatGroupSeparator(backend->SavedCash());
        found = "the bar shows " + shown + ", saved are " + saved;
        return shown == saved;
    };
});

}  // namespace
