#pragma once
// The saved profile as text: one JSON object, a member a line.
#include <string>
#include <string_view>

struct OfflineBackendState;

struct OfflineStateFile {
    enum class Found { Whole, Parts, Nothing };

    static std::string Write(const OfflineBackendState& state);
    // Members that a later version has added are kept for the next Write. Those that the text lacks keep their values,
    // and so do those that it holds in an impossible form: only Parts were found then. `problem` tells the first thing
    // that was wrong.
    static Found Read(std::string_view text, OfflineBackendState& state, std::string& problem);
};
