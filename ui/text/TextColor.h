#pragma once
// Holds the colour of its text, whatever animations and buttons do to it.
#include "engine/base/Math.h"
#include "engine/scene/Component.h"

class RtlTextEx;

class TextColor : public engine::Component {
public:
    engine::Color textColor;

    void OnStart() override;
    void OnFrame() override;

private:
    engine::Ref<RtlTextEx> text_;
};
