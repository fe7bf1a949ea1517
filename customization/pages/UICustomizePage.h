#pragma once
// Where the player dresses his striker and his keeper.
#include <string>

#include "engine/scene/Component.h"
#include "engine/scene/PerRun.h"

enum class CharacterFilterFlag;

class UICustomizePage : public engine::Component {
public:
    static inline engine::PerRun<std::string> prevPage;
    static void SetupSelection(CharacterFilterFlag selectedCharacter);
    void OnUserChanged();
    engine::SceneObject* GenderToggleRoot() const;
};
