#pragma once
// The saved profile as text: one JSON object, with one member per line.
#include <string>
#include <string_view>

struct OfflineBackendState;

struct OfflineStateFile {
    enum class Found { Whole, Parts, Nothing };

    static std::string Write(const OfflineBackendState& state);
    // Members that the text lacks, or that have an impossible value there, keep their values in `state`. After an
    // impossible value the result is Parts. `problem` describes the first error. Members that a later version has added
    // are kept for the next Write.
    static Found Read(std::string_view text, OfflineBackendState& state, std::string& problem);
};
