#include "match/MiniGameData.h"

#include "engine/base/Text.h"

MiniGameData MiniGameData::GetDefaultMinigameData() {
    MiniGameData data;
    data.useLifesLimit = true;
    data.lifesLimit = 3;
    data.completeScore = 10;
    return data;
}

std::string MiniGameData::toString() const {
    std::string text =
        engine::Str("minigameType: ", static_cast<int>(minigameType), "\ncompleteScore: ", completeScore);
    if (useTimeLimit) text += engine::Str("\ntimeLimit: ", timeLimit);
    if (useLifesLimit) text += engine::Str("\nlifesLimit: ", lifesLimit);
    const std::pair<const char*, bool> rules[] = {{"fire ring", useFireRing},
                                                  {"waves", useWaves},
                                                  {"wind", useWind},
                                                  {"wall", useWall},
                                                  {"moving targets", useMovingTargets},
                                                  {"animated targets", useAnimatedTargets}};
    for (const auto& [name, on] : rules)
        if (on) text += engine::Str("\n", name);
    return text;
}
