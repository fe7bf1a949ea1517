#pragma once
#include "engine/scene/PerRun.h"

// Marks that the game's data has been read. The backend keeps it, so there is nothing to save or reset here.
class GameData {
public:
    static inline engine::PerRun<bool> Loaded;

    static void Load() { *Loaded = true; }
    static void Save() {}
    static void Reset() {}
};
