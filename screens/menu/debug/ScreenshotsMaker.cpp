#include "screens/menu/debug/ScreenshotsMaker.h"

#include <cstdio>
#include <utility>

#include "engine/base/Log.h"
#include "engine/draw/Camera.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Screen.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/storage/Files.h"

using engine::Color;

DESCRIBE(ScreenshotsMaker) {
    FIELDS(folderBaseName, fileName, frameRate, framesToCapture);
}

void ScreenshotsMaker::OnStart() {
    engine::Files::MakeFolder(folderBaseName);
    StartRoutine(Capture());
}

engine::Routine ScreenshotsMaker::Capture() {
    // At this time scale, each frame is longer than the maximum and is cut to it, so that all last equally long.
    const float scale = engine::Time::Scale(), maxDelta = engine::Time::MaxDelta();
    engine::Time::SetScale(1000);
    engine::Time::SetMaxDelta(1.0f / static_cast<float>(frameRate));
    for (int frame = 0; frame < framesToCapture; ++frame) {
        co_await engine::EndOfFrame();
        engine::Image picture = RenderOver(Color::Black());
        const engine::Image overWhite = RenderOver(Color::White());
        for (int y = 0; y < picture.Height(); ++y)
            for (int x = 0; x < picture.Width(); ++x) picture.Set(x, y, Unmix(picture.At(x, y), overWhite.At(x, y)));
        char number[16];
        std::snprintf(number, sizeof number, "%04d", frame);
        picture.SavePng(engine::Str(folderBaseName, "/", fileName, ".", number, ".png"));
        engine::Log::Info(engine::Str("Rendered frame ", frame + 1));
        co_await engine::NextFrame();
    }
    engine::Time::SetScale(scale);
    engine::Time::SetMaxDelta(maxDelta);
    engine::Log::Info(engine::Str("Complete! ", framesToCapture, " videoframes rendered. File names are 0 indexed)"));
}

engine::Image ScreenshotsMaker::RenderOver(const Color& background) const {
    engine::Camera& camera = *Get<engine::Camera>();
    const auto picture =
        std::make_shared<engine::RenderTexture>(engine::Screen::Width(), engine::Screen::Height(), true);
    const auto target = std::exchange(camera.target, picture);
    const auto clear = std::exchange(camera.clear, engine::CameraClear::Color);
    const Color color = std::exchange(camera.background, background);
    camera.Render();
    camera.target = target;
    camera.clear = clear;
    camera.background = color;
    return picture->Read();
}

Color ScreenshotsMaker::Unmix(const Color& overBlack, const Color& overWhite) {
    const float alpha = overBlack.r - overWhite.r + 1;
    return alpha <= 0 ? Color{0, 0, 0, 0} : Color{overBlack.r / alpha, overBlack.g / alpha, overBlack.b / alpha, alpha};
}
