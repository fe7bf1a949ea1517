#pragma once
// What is being played, and by which rule. GameManager has these as aliases.
#include "engine/base/EnumNames.h"

enum class GameplayTypes { None = -1, Practice, TargetRace, Penaltykick, MiniGame, Tutorial };
enum class GameplayRuleTypes { None = -1, Turn, Timed };

template <>
struct engine::EnumNames<GameplayTypes> {
    static constexpr EnumName<GameplayTypes> names[] = {{"None", GameplayTypes::None},
                                                        {"Practice", GameplayTypes::Practice},
                                                        {"TargetRace", GameplayTypes::TargetRace},
                                                        {"Penaltykick", GameplayTypes::Penaltykick},
                                                        {"MiniGame", GameplayTypes::MiniGame},
                                                        {"Tutorial", GameplayTypes::Tutorial}};
};
template <>
struct engine::EnumNames<GameplayRuleTypes> {
    static constexpr EnumName<GameplayRuleTypes> names[] = {
        {"None", GameplayRuleTypes::None}, {"Turn", GameplayRuleTypes::Turn}, {"Timed", GameplayRuleTypes::Timed}};
};

enum class EndTurnReason { None = -1, Score, Out, Block, Steal, Timeout };
enum class PlayerRole { Player, Opponent, Buddie };
