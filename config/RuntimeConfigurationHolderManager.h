#pragma once
// Named definitions and texts that debug screens read. In this build they can't be set.
#include <string>
#include <string_view>

#include "core/Manager.h"

class RuntimeConfigurationHolderManager : public Manager<RuntimeConfigurationHolderManager> {
public:
    void Define(std::string_view /*definition*/) {}
    void Undefine(std::string_view /*definition*/) {}
    bool GetDefinition(std::string_view /*definition*/) const { return false; }
    void SetString(std::string_view /*key*/, std::string_view /*value*/) {}
    void RemoveString(std::string_view /*key*/) {}
    std::string GetString(std::string_view /*key*/) const { return {}; }
};
