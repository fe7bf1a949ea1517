#pragma once
// A line below a text, as wide as the text, but never wider than its box.
#include <string>

#include "engine/scene/Component.h"

class RtlTextEx;

class UIUnderline : public engine::Component {
public:
    engine::Ref<RtlTextEx> tfText;

    void OnFrame() override;

private:
    std::string str_;  // the text that was last measured
};
