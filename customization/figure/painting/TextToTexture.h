#pragma once
// Writes a line into a render texture, over what is there, with a text mesh and a camera of its own.
#include <memory>
#include <string>

#include "customization/figure/painting/TextRendering.h"
#include "engine/scene/Component.h"

class TextMeshOutline;
namespace engine {
class Camera;
class RenderTexture;
class TextMesh;
class Texture;
}  // namespace engine

class TextToTexture : public engine::Component {
public:
    using TextRenderPosition = ::TextRenderPosition;
    using TextRenderDefinition = ::TextRenderDefinition;

    struct Request {
        std::shared_ptr<engine::RenderTexture> renderTexture;
        std::shared_ptr<engine::Texture> baseTexture;  // replaces what was there
        std::shared_ptr<engine::Material> blitMaterial;
        std::string text;
        TextRenderPosition textPosition;
        TextRenderDefinition textDefinition;
    };

    engine::Ref<engine::Camera> renderCamera;  // orthographic, and clears nothing
    engine::Ref<engine::TextMesh> textMesh;
    engine::Ref<TextMeshOutline> innerOutline, outerOutline;  // none: the first and the second on the mesh's object

    void OnCreate() override { Initialize(); }
    void Initialize();
    std::string RenderText(const Request& request);  // returns the text, cut to the allowed length
    std::string FullfillRequest(const Request& request) { return RenderText(request); }

private:
    void SetUpMesh(const Request& request);
    void FitWidth(const TextRenderDefinition& definition);
    void SetUpOutlines(const TextRenderDefinition& definition);
};

// For developers: writes the text that its fields describe.
class TextToTextureTest : public engine::Component {
public:
    engine::Ref<TextToTexture> textToTextureScript;
    std::shared_ptr<engine::RenderTexture> renderTexture;
    std::string text;
    std::shared_ptr<engine::Texture> baseTexture;
    std::shared_ptr<engine::Material> blitMaterial;
    TextRenderPosition textPosition;
    TextRenderDefinition textDefinition;

    void Test();
};
