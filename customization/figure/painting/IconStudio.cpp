#include "customization/figure/painting/IconStudio.h"

#include "core/Order.h"
#include "customization/catalogue/CharacterCustomizationManager.h"
#include "customization/equipment/CharacterCustomizationHandler.h"
#include "customization/equipment/PlayerCustomizationDataManager.h"
#include "customization/figure/CharacterCustomizationModelSO.h"
#include "customization/figure/painting/TextureBlitter.h"
#include "customization/Lists.h"
#include "economy/balls/BallCustomizationModelSO.h"
#include "engine/draw/Camera.h"
#include "engine/draw/gpu/GraphicsDevice.h"
#include "engine/draw/lighting/Light.h"
#include "engine/draw/lighting/RenderSettings.h"
#include "engine/draw/Material.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/RenderTexture.h"
#include "engine/draw/Sprite.h"

DESCRIBE_RECORD(IconStudio::View) {
    FIELDS(name, middle, gaze, size, straddle, isEvenlyLit, isPortrait, shows, wears);
}
DESCRIBE(IconStudio) {
    FIELDS(views, camera, mannequin, ball, finish);
    METHODS(IsBusy);
    type.FrameOrder(FrameRank::Rest + 1);  // after components that ask for icons
}

namespace {

constexpr int kIconPixels = 256;
constexpr float kStudioDistance = 3;  // metres

// While it exists, the studio's light replaces the scene's lights. It comes from the camera's upper left.
class StudioLight {
public:
    explicit StudioLight(const engine::SceneObject& eye) : settings_(engine::RenderSettings::Current()) {
        engine::RenderSettings::Current() = {.ambientLight = {0.42f, 0.42f, 0.44f, 1}};
        for (engine::Light* light : engine::Light::All())
            if (light->IsEnabled()) others_.push_back(light);
        for (engine::Light* light : others_) light->SetEnabled(false);
        lamp_ = engine::World::Create("Lamp");
        lamp_->SetRotation(eye.Rotation() * engine::Quaternion::Euler(30, 30, 0));
        lamp_->AddComponent<engine::Light>()->intensity = 1.1f;
    }
    ~StudioLight() {
        lamp_->DestroyNow();
        for (engine::Light* light : others_) light->SetEnabled(true);
        engine::RenderSettings::Current() = settings_;
    }

private:
    engine::RenderSettings settings_;
    std::vector<engine::Light*> others_;
    engine::SceneObject* lamp_;
};

CharacterFilterFlag FirstWearerOf(const CustomizationItemData& item) {
    using enum CharacterFilterFlag;
    for (CharacterFilterFlag kind : {ManStriker, WomanStriker, ManGoalkeeper})
        if (item.IsAvailableFor(kind)) return kind;
    return WomanGoalkeeper;
}

}  // namespace

void IconStudio::OnCreate() {
    camera->target = std::make_shared<engine::RenderTexture>(2 * kIconPixels, 2 * kIconPixels, true);
}

const IconStudio::View* IconStudio::FindView(const std::string& name) const {
    const auto found = std::ranges::find(views, name, &View::name);
    return found == views.end() ? nullptr : &*found;
}

IconStudio::Picture IconStudio::IconOf(const CharacterCustomizationModelSO& look) {
    const View* view = FindView(look.iconView);
    const auto* player = PlayerCustomizationDataManager::Get();
    return Order(look, view && view->isPortrait && player && player->GetActiveGender() == CharacterFilterFlag::Female);
}

IconStudio::Picture IconStudio::IconOf(const BallCustomizationModelSO& look) {
    return Order(look);
}

IconStudio::Picture IconStudio::Order(const engine::Component& look, bool isOfWoman) {
    Icon& icon = icons_[{&look, isOfWoman}];
    if (icon.look) return icon.sprite;
    icon.look = &look;
    icon.isOfWoman = isOfWoman;
    icon.texture = std::make_shared<engine::RenderTexture>(
        kIconPixels, kIconPixels, false,
        engine::Texture::Options{.filter = engine::Texture::Filter::Smooth, .mipmaps = 3});
    icon.sprite = engine::Sprite::Whole(icon.texture);
    if (engine::GraphicsDevice::IsOpen()) waiting_.push_back(icon);
    return icon.sprite;
}

void IconStudio::OnLateFrame() {
    if (waiting_.empty()) return;
    const Icon icon = std::move(waiting_.front());
    waiting_.pop_front();
    if (auto* item = dynamic_cast<const CharacterCustomizationModelSO*>(icon.look.Get()))
        Photograph(*item, icon.isOfWoman, *icon.texture);
    else if (auto* design = dynamic_cast<const BallCustomizationModelSO*>(icon.look.Get()))
        Photograph(*design, *icon.texture);
}

void IconStudio::Photograph(const CharacterCustomizationModelSO& look, bool isOfWoman, engine::RenderTexture& icon) {
    const View* view = FindView(look.iconView);
    const CustomizationItems items =
        CharacterCustomizationManager::Get()->GetFilteredItems(CharacterFilterFlag::All, false, false);
    const auto item = std::ranges::find_if(items, [&](const auto* candidate) { return candidate->model == &look; });
    if (!view || item == items.end()) return;

    std::vector<int> outfit = view->wears;
    outfit.push_back((*item)->id);
    mannequin->JoinCatalogue();
    mannequin->SetCharacter(isOfWoman ? CharacterFilterFlag::WomanStriker : FirstWearerOf(**item));
    mannequin->SetEquippedItems(outfit);
    for (engine::Renderer* piece : mannequin->Owner().GetAllBelow<engine::Renderer>(true)) {
        const std::string& name = piece->Owner().Name();
        const bool isItem = name == look.GOName;
        piece->SetEnabled(isItem || IsAmong(view->shows, name));
        if (isItem && view->isEvenlyLit) piece->OwnMaterial()->Set("_Occlusion", 0.0f);
    }
    mannequin->Owner().FindBelow("LeftLeg")->SetLocalAngles({0, 0, -view->straddle});
    mannequin->Owner().FindBelow("RightLeg")->SetLocalAngles({0, 0, view->straddle});
    Shoot(mannequin->Owner(), view, icon);
}

void IconStudio::Photograph(const BallCustomizationModelSO& look, engine::RenderTexture& icon) {
    if (look.material) ball->SetSharedMaterial(look.material);
    const std::shared_ptr<engine::Material> leather = ball->OwnMaterial();
    look.ApplyTo(*leather);
    leather->Set("_Diffuse", engine::Color::White());  // whatever the weather
    ball->Owner().SetLocalAngles(look.UiCustomRotation);
    Shoot(ball->Owner(), FindView("ball"), icon);
}

void IconStudio::Shoot(engine::SceneObject& subject, const View* view, engine::RenderTexture& icon) {
    if (!view) return;
    engine::SceneObject& eye = camera->Owner();
    eye.SetLocalAngles(view->gaze);
    eye.SetPosition(Owner().ToWorld(view->middle) - eye.Forward() * kStudioDistance);
    camera->orthographicSize = view->size / 2;
    camera->subject = &subject;

    subject.SetActive(true);
    {
        const StudioLight light(eye);
        camera->Render();
    }
    subject.SetActive(false);
    TextureBlitter::Blit(&icon, camera->target, finish.get(), true);
}
