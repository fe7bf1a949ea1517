#pragma once
#include <string>

#include "engine/base/Random.h"
#include "engine/base/Text.h"

// The name of a player who hasn't chosen one.
struct OfflineGuestDisplayNameBuilder {
    static constexpr const char* GuestPrefix = "Guest";
    static constexpr int MinGuestNumber = 100'000, MaxGuestNumber = 999'999;

    static std::string RandomGuestUsername(engine::Random& random = engine::Random::Shared()) {
        return engine::Str(GuestPrefix, random.Range(MinGuestNumber, MaxGuestNumber + 1));
    }
};
