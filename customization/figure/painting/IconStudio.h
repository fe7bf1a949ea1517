#pragma once
// Makes the icons of items and balls by rendering their models, each when it is first asked for. IconOf returns an icon
// at once. Its picture is rendered before the frame is drawn; if many are waiting, one a frame.
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "core/Manager.h"

class CharacterCustomizationHandler;
class CharacterCustomizationModelSO;
struct BallCustomizationModelSO;
namespace engine {
class Camera;
class Material;
class RenderTexture;
class Renderer;
class Sprite;
}  // namespace engine

class IconStudio : public Manager<IconStudio> {
public:
    using Picture = std::shared_ptr<const engine::Sprite>;

    struct View {
        std::string name;
        engine::Vector3 middle;          // of the picture, on the mannequin
        engine::Vector3 gaze;            // degrees; 0 180 0 looks at its front
        float size = 1;                  // metres
        float straddle = 0;              // degrees by which each leg stands apart
        bool isEvenlyLit = false;        // the item is also lit where a shirt or a shoe would cover it
        bool isPortrait = false;         // shows a man or a woman, as the player has chosen
        std::vector<std::string> shows;  // names of pieces that the icon shows besides the item
        std::vector<int> wears;          // items that the mannequin also wears, if they are for its kind
    };

    std::vector<View> views;
    engine::Ref<engine::Camera> camera;
    engine::Ref<CharacterCustomizationHandler> mannequin;
    engine::Ref<engine::Renderer> ball;
    std::shared_ptr<engine::Material> finish;  // turns the picture into the icon

    Picture IconOf(const CharacterCustomizationModelSO& look);
    Picture IconOf(const BallCustomizationModelSO& look);
    const View* FindView(const std::string& name) const;
    bool IsBusy() const { return !waiting_.empty(); }

    void OnCreate() override;
    void OnLateFrame() override;

private:
    struct Icon {
        engine::Ref<const engine::Component> look;
        bool isOfWoman = false;  // only in portraits
        std::shared_ptr<engine::RenderTexture> texture;
        Picture sprite;
    };

    Picture Order(const engine::Component& look, bool isOfWoman = false);
    void Photograph(const CharacterCustomizationModelSO& look, bool isOfWoman, engine::RenderTexture& icon);
    void Photograph(const BallCustomizationModelSO& look, engine::RenderTexture& icon);
    void Shoot(engine::SceneObject& subject, const View* view, engine::RenderTexture& icon);

    std::map<std::pair<const engine::Component*, bool>, Icon> icons_;  // by their look and `isOfWoman`
    std::deque<Icon> waiting_;
};
