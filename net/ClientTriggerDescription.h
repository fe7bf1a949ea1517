#pragma once
#include <string>

#include "engine/base/EnumNames.h"
#include "engine/base/Json.h"

enum class ClientTriggerEventType { None, LevelUp, MatchWon, MatchTierWon, LoggedIn };

// An event of the player that is reported to the server.
struct ClientTriggerDescription {
    int id = 0;
    ClientTriggerEventType eventType = ClientTriggerEventType::None;
    bool isSingle = false;      // once acknowledged, never reported again for this player
    std::string rawParameters;  // a JSON object

    engine::Json Parameters() const;  // empty if rawParameters isn't an object
    std::string ToString() const;
};

template <>
struct engine::EnumNames<ClientTriggerEventType> {
    using Type = ClientTriggerEventType;
    static constexpr EnumName<Type> names[] = {{"None", Type::None},
                                               {"LevelUp", Type::LevelUp},
                                               {"MatchWon", Type::MatchWon},
                                               {"MatchTierWon", Type::MatchTierWon},
                                               {"LoggedIn", Type::LoggedIn}};
};
