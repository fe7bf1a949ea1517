#pragma once
// A prize of the lucky shot, and whether the player has collected it.
#include "protocol/user_info_update.h"

struct PrizeData {
    int prizeAmount = 0;
    vazizo::user_info_update::type_enum prizeType = vazizo::user_info_update::type_enum::coins;
    int bagId = 0;
    int iconId = 0;
    bool collected = false;

    std::string ToString() const {
        return engine::Str("Amount=>", prizeAmount, " prizeType=>", engine::NameOf(prizeType), " bagId=>", bagId,
                           " iconId=>", iconId, " collected=>", collected);
    }
};
