#pragma once
#include "tests/server/GameHost.h"
#include "tests/server/WebHost.h"

// The game server and the web server, while the program runs.
struct Hosts {
    static inline Hosts* running = nullptr;

    explicit Hosts(const std::string& certificateFolder) : game(certificateFolder), trust(certificateFolder) {
        running = this;
    }
    ~Hosts() { running = nullptr; }

    GameHost game;
    WebHost web;
    engine::Trust trust;
};
