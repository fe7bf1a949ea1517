#pragma once
// Gives the renderer on the same object the material of a state. States are chosen by name or by index.
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

namespace engine {
class Material;
}

class StateMaterialChanger : public engine::Component {
public:
    struct StateMaterial {
        std::string stateName;
        std::shared_ptr<engine::Material> stateMaterial;
    };

    std::vector<StateMaterial> allStateMaterials;
    bool useShared = false;  // else the renderer gets a copy

    bool ChangeState(int stateMaterialId);  // false: there is no such state
    bool ChangeState(std::string_view stateMaterialName) {
        return ChangeState(GetIdOfStateMaterial(stateMaterialName));
    }
    void Reset();  // to the material that it had; the state is then -1
    int GetStateId() const { return currentState_; }
    int GetIdOfStateMaterial(std::string_view stateMaterialName) const;  // the first of that name, or -1
    std::optional<std::string> GetNameOfStateMaterial(int id) const;

private:
    bool HasState(int id) const { return id >= 0 && id < std::ssize(allStateMaterials); }

    int currentState_ = 0;
    std::shared_ptr<engine::Material> original_;
};
