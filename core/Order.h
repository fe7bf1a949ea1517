#pragma once
// In which order types are created and updated. A type that needs a place in it takes its rank from here:
//     DESCRIBE(UIManager) { type.CreateOrder(CreateRank::UIManager); }

// Creation and enabling when a scene loads.
struct CreateRank {
    enum {
        Clocks = 0,
        Sound = 10,
        Translations = 20,
        Profile = 30,
        UIManager = 40,
        UIRoot = 50,
        Databases = 60,
        Rest = 100
    };
};

// Fixed steps and frames.
struct FrameRank {
    enum {
        Clocks = 0,
        SwipeInput = 10,
        MatchManager = 20,
        MatchClock = 30,
        Balls = 40,
        KeeperInput = 50,
        Cameras = 60,
        Rest = 100
    };
};
