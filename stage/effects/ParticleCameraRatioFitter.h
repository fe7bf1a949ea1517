#pragma once
// Keeps an orthographic camera's picture between the header and the footer of the menus.
#include "engine/scene/Component.h"

class UIRatioAdapter;

class ParticleCameraRatioFitter : public engine::Component {
public:
    static constexpr float HEADER_HEIGHT = 64, FOOTER_HEIGHT = 86;  // units of the canvas

    engine::Ref<UIRatioAdapter> uiRatioReference;
    bool autoFit = true;
    bool fitterEnabled = false;

    void Fit();

    void OnEnable() override;
};
