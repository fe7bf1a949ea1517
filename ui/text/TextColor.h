#pragma once
// Sets the colour of its text in every frame, so that animations and buttons can't change it.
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
