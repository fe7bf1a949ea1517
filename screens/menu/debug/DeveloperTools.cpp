#include "screens/menu/debug/DeveloperTools.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "customization/catalogue/OfficialKitsManager.h"
#include "engine/base/Log.h"
#include "engine/draw/effects/LineRenderer.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/InputField.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "screens/menu/main/MenuActions.h"
#include "ui/Show.h"
#include "ui/text/RichTextTag.h"
#include "ui/UIFader.h"

using engine::Log;
using engine::Str;

DESCRIBE(GameObjectTracer) {
    FIELDS(logWithErrors, logColor);
}
DESCRIBE(DebugLogEnableDisable) {
    FIELDS(printAllHierarchy);
    METHODS(GetData);
}
DESCRIBE(ParticlesPerformance) {
    FIELDS(uiParticles, oldParticles, activeParticleText, inputField, maxParticles, totalParticles,
           uiParticlesIsActive);
    METHODS(SwitchActiveParticle, ChangeParticlesNumber);
}
DESCRIBE(PagePrefabTest) {
    FIELDS(TextField);
}
DESCRIBE(NewAnimationChecker) {
    FIELDS(checkCompatibility);
}
DESCRIBE(ShowBounds) {
    FIELDS(line);
}
DESCRIBE(TestOnAppPause) {}

void GameObjectTracer::Trace(std::string_view event) const {
    const std::string color = RichTextTag::colorToHex(logColor, true);
    Log::Write(logWithErrors ? engine::LogLevel::Error : engine::LogLevel::Info,
               Str("<color=#", color, ">", Owner().Name(), ": ", event, "()</color>"));
}

std::string DebugLogEnableDisable::GetData() const {
    return printAllHierarchy ? Owner().Path() : Owner().Name();
}

void ParticlesPerformance::OnCreate() {
    inputField->SetText(Str(totalParticles));
    ShowGroup();
}

void ParticlesPerformance::ShowGroup() {
    Show(uiParticles, uiParticlesIsActive);
    Show(oldParticles, !uiParticlesIsActive);
    for (engine::ParticleSystem* system : Group().GetAllBelow<engine::ParticleSystem>()) system->Play();
    activeParticleText->SetText(
        Str("Active Particles:\n<color=green>", uiParticlesIsActive ? "New" : "Old", "</color>"));
}

void ParticlesPerformance::SwitchActiveParticle() {
    uiParticlesIsActive = !uiParticlesIsActive;
    ShowGroup();
    Apply(totalParticles);
}

void ParticlesPerformance::ChangeParticlesNumber(const std::string& input) {
    if (int number = 0; engine::Parse(input, number)) Apply(number);
}

void ParticlesPerformance::Apply(int number) {
    totalParticles = std::abs(std::clamp(number, -maxParticles, maxParticles));
    const int each = totalParticles / std::max(Group().ChildCount(), 1);
    for (engine::ParticleSystem* system : Group().GetAllBelow<engine::ParticleSystem>())
        system->rate = static_cast<float>(each);
}

void PagePrefabTest::OnCreate(const engine::Rect& containerRect) {
    Get<engine::RectTransform>()->SetWidth(containerRect.width);
    Get<engine::RectTransform>()->SetHeight(containerRect.height);
}

void PagePrefabTest::OnShowPage(int index, const std::any& data) {
    const auto* kit = std::any_cast<OfficialKitsManager::Kit>(&data);
    const bool hasBanner = kit && (*kit)->bannerTemplate;
    for (engine::SceneObject* child : Owner().Children())
        if (child != &TextField->Owner()) child->Destroy();
    TextField->SetText(hasBanner ? "" : Str(index, kit ? " DOWNLOADING" : " COMING SOON"));
    if (hasBanner) menus::Instantiate((*kit)->bannerTemplate, &Owner());
}

void NewAnimationChecker::OnFrame() {
    if (!std::exchange(checkCompatibility, false)) return;
    for (const GoalkeeperAnimation& old : oldAnims) {
        const auto dive = std::ranges::find(newAnims, old.clipName, &KeeperAnim::clipName);
        if (dive == newAnims.end()) {
            Log::Error("No new dive for " + old.clipName);
            continue;
        }
        for (const Hitbox& box : old.hitboxes)
            if (!dive->GetFrame(box.frame, false)) Log::Error(Str(dive->clipName, " -> frame: ", box.frame));
    }
}

void ShowBounds::OnLateFrame() {
    const engine::Bounds box = Get<engine::MeshRenderer>()->WorldBounds();
    const engine::Vector3 low = box.Min(), high = box.Max();
    std::vector<engine::Vector3> points;
    for (int corner : {0, 1, 3, 2, 0, 4, 5, 1, 5, 7, 3, 7, 6, 2, 6, 4})  // along all twelve edges
        points.push_back({corner & 1 ? high.x : low.x, corner & 2 ? high.y : low.y, corner & 4 ? high.z : low.z});
    line->points = std::move(points);
}

void TestOnAppPause::OnCreate() {
    engine::World::Keep(*Owner().Root());
}

void TestOnAppPause::OnApplicationFocus(bool focused) {
    if (focused && UIFader::Instance()) UIFader::FadeToTransparent(0.3f, 0);
}
