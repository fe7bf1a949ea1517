#pragma once
#include <string>

#include "economy/types.h"

// A price.
struct CostData {
    using CurrencyType = ::CurrencyType;

    int cost = 0;
    std::string currency;

    CurrencyType currencyType() const {
        return currency == "coins"  ? CurrencyType::SoftCurrency
               : currency == "cash" ? CurrencyType::HardCurrency
                                    : CurrencyType::Matrix;
    }
};
