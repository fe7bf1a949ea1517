#pragma once
// Saves what its object's camera sees as pictures with a transparent background: it draws each frame over black and
// over white, and works out the opacity from the difference. Meanwhile each frame lasts 1 / `frameRate` seconds.
#include <string>

#include "engine/base/Math.h"
#include "engine/draw/Image.h"
#include "engine/scene/Component.h"
#include "engine/scene/Routine.h"

class ScreenshotsMaker : public engine::Component {
public:
    // Set by the scene
    std::string folderBaseName = "Screenshots", fileName;
    int frameRate = 24, framesToCapture = 24;

    static engine::Color Unmix(const engine::Color& overBlack, const engine::Color& overWhite);

    void OnStart() override;

private:
    engine::Routine Capture();
    engine::Image RenderOver(const engine::Color& background) const;
};
