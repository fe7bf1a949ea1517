#include "app/GameUtils.h"

#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/base/Bytes.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/draw/effects/ParticleSystem.h"
#include "engine/draw/Image.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventSystem.h"
#include "ui/UIFader.h"

using engine::DateTime;
using engine::SceneObject;
using engine::TimeSpan;

// --- Dates

double GameUtils::GetCurrentUnixTimestamp() {
    return static_cast<double>(engine::Time::UnixMilliseconds()) / 1000;
}

double GameUtils::GetUnixTimestampFromDateTime(DateTime date) {
    if (date.kind == engine::DateKind::Local) date = date.ToUniversal();
    if (date.kind == engine::DateKind::Unspecified)
        engine::Log::Warning("Possible wrong conversion to Unix Timestamp due to unknown DateTimeKind: Unspecified");
    return (date - DateTime::UnixEpoch()).TotalSeconds();
}

DateTime GameUtils::GetDateTimeFromUnixTimestamp(double unixTimestamp) {
    return DateTime::UnixEpoch() + TimeSpan::FromSeconds(unixTimestamp);
}

double GameUtils::GetUnixMillisecondsTimestampFromDateTime(DateTime date) {
    return GetUnixTimestampFromDateTime(date) * 1000;
}

DateTime GameUtils::GetDateTimeFromUnixMillisecondsTimestamp(uint64_t unixTimestamp) {
    return DateTime::UnixEpoch() + TimeSpan::FromMilliseconds(static_cast<int64_t>(unixTimestamp));
}

int GameUtils::ComputeDayPassed(DateTime dateTime, DateTime startDate) {
    int days = engine::ToInt((dateTime - startDate).TotalDays());
    bool isSameDay = dateTime.Date() == startDate.Date();
    return !isSameDay && dateTime.GetParts().hour < startDate.GetParts().hour ? days + 1 : days;
}

std::string GameUtils::DateTimeToDateStr(DateTime date) {
    DateTime::Parts p = date.GetParts();
    return engine::Str(p.year, "_", p.month, "_", p.day, "_", p.hour, "_", p.minute);
}

bool GameUtils::TryDateStrToDateTime(std::string_view dateStr, DateTime& result) {
    std::vector<std::string> parts = engine::Split(NormalizeNumericString(dateStr), '_');
    DateTime::Parts p;
    int* const values[] = {&p.year, &p.month, &p.day, &p.hour, &p.minute};
    if (parts.size() < std::size(values)) return false;
    for (size_t i = 0; i < std::size(values); ++i)
        if (!engine::Parse(parts[i], *values[i])) return false;
    return DateTime::Make(p, result);
}

DateTime GameUtils::DateStrToDateTime(std::string_view dateStr) {
    DateTime date;
    return TryDateStrToDateTime(dateStr, date) ? date : DateTime::Now();
}

bool GameUtils::TryParseStoredDateTime(std::string_view value, DateTime& result) {
    if (TryDateStrToDateTime(value, result)) return true;
    std::string text = NormalizeNumericString(value);
    bool monthIsFirst = text.find('/') != text.npos;
    for (char& c : text)
        if (c == '-' || c == '/' || c == ':' || c == 'T') c = ' ';
    std::vector<int> numbers;
    for (const std::string& part : engine::Split(text, ' '))
        if (!part.empty() && !engine::Parse(part, numbers.emplace_back())) return false;
    if (numbers.size() < 3 || numbers.size() > 6) return false;
    numbers.resize(6);
    if (monthIsFirst) numbers = {numbers[2], numbers[0], numbers[1], numbers[3], numbers[4], numbers[5]};
    return DateTime::Make({numbers[0], numbers[1], numbers[2], numbers[3], numbers[4], numbers[5]}, result);
}

// --- Numbers and texts

std::string GameUtils::NormalizeNumericString(std::string_view value) {
    std::u32string normal;
    for (char32_t c : engine::ToUtf32(value)) {
        if (c >= U'\u06F0' && c <= U'\u06F9') c = U'0' + (c - U'\u06F0');
        if (c >= U'\u0660' && c <= U'\u0669') c = U'0' + (c - U'\u0660');
        if (c == U'\u066B') c = U'.';
        if (c != U'\u066C') normal += c;  // U+066C separates thousands
    }
    return engine::ToUtf8(normal);
}

bool GameUtils::TryParseCultureLooseDouble(std::string_view value, double& result) {
    result = 0;
    std::string text = NormalizeNumericString(value);
    if (text.find('.') == text.npos) text = engine::Replace(text, ",", ".");
    return engine::Parse(text, result);
}

std::string GameUtils::GetSubstringBeforeLastOcurrenceOf(const std::string& name, std::string_view splitString) {
    return name.substr(0, name.rfind(splitString == "_#" ? "_" : splitString));
}

std::string GameUtils::Md5Sum(std::string_view text) {
    return engine::Md5Text(text);
}

std::string GameUtils::RemoveAllChars(std::string text, char c) {
    std::erase(text, c);
    return text;
}

// --- Scenes

bool GameUtils::IsPointerOverUIObject(engine::Vector2 point) {
    auto hits = engine::EventSystem::HitsAt(point);
    const UIFader* fader = UIFader::Instance();
    return hits.size() > 1 || (hits.size() == 1 && !(fader && hits[0].object->IsChildOf(fader->Owner())));
}

void GameUtils::DestroyChildren(SceneObject& parent, bool immediate) {
    std::vector<SceneObject*> children = parent.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child)
        immediate ? (*child)->DestroyNow() : (*child)->Destroy();
}

SceneObject* GameUtils::ActivateChild(SceneObject& parent, std::string_view name) {
    DeactivateChildren(parent);
    SceneObject* chosen = parent.FindChild(name);
    if (chosen) chosen->SetActive(true);
    return chosen;
}

void GameUtils::Reset(engine::ClipPlayer& animation) {
    animation.Sample(animation.DefaultClip(), 0);
}

void GameUtils::DestroyChildrenRecursive(SceneObject& parent, bool immediate) {
    const std::vector<SceneObject*> children = parent.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) {
        DestroyChildrenRecursive(**child, immediate);
        immediate ? (*child)->DestroyNow() : (*child)->Destroy();
    }
}

void GameUtils::ActivateChildren(SceneObject& parent) {
    for (SceneObject* child : std::vector(parent.Children())) child->SetActive(true);
}

void GameUtils::DeactivateChildren(SceneObject& parent) {
    for (SceneObject* child : std::vector(parent.Children())) child->SetActive(false);
}

SceneObject* GameUtils::RandomChild(const SceneObject& parent) {
    return parent.Children().empty() ? nullptr : Random(parent.Children());
}

SceneObject* GameUtils::ActivateRandomChild(SceneObject& parent) {
    DeactivateChildren(parent);
    SceneObject* chosen = RandomChild(parent);
    if (chosen) chosen->SetActive(true);
    return chosen;
}

SceneObject* GameUtils::FindChildRecursive(const SceneObject& node, std::string_view name) {
    if (SceneObject* child = node.FindChild(name)) return child;
    for (const SceneObject* child : node.Children())
        if (SceneObject* found = FindChildRecursive(*child, name)) return found;
    return nullptr;
}

engine::Canvas* GameUtils::GetCanvas(const SceneObject& object) {
    return engine::Canvas::Of(object);
}

std::string GameUtils::GetFullName(const SceneObject& object) {
    return object.Parent() ? GetFullName(*object.Parent()) + "." + object.Name() : object.Name();
}

bool GameUtils::IsPlaying(const engine::Animator& animator, std::string_view stateName) {
    return animator.Current().Is(stateName);
}

void GameUtils::ClearParticles(SceneObject& object, bool disableObjects) {
    for (auto* particles : object.GetAllBelow<engine::ParticleSystem>(true)) {
        particles->Clear();
        if (disableObjects) particles->Owner().SetActive(false);
    }
}

void GameUtils::StopParticles(SceneObject& object) {
    for (auto* particles : object.GetAllBelow<engine::ParticleSystem>(true)) particles->Stop();
}

void GameUtils::PlayParticles(SceneObject& object, bool enableObjects) {
    for (auto* particles : object.GetAllBelow<engine::ParticleSystem>(true)) {
        if (enableObjects) particles->Owner().SetActive(true);
        particles->Play();
    }
}

void GameUtils::CopyFrom(engine::Component& target, const engine::Component& source) {
    struct SameReferences final : engine::CloneMap {
        engine::Entity* Find(engine::Entity*) const override { return nullptr; }
    };
    for (const engine::FieldInfo* field : source.Type().AllFields())
        if (target.Type().FindField(field->name) == field) field->Copy(&source, &target, SameReferences());
    target.OnFieldsChanged();
}

// --- Pictures

// Blends all four bytes of a pixel, also alpha.
static uint32_t BlendedPixel(uint32_t below, uint32_t above) {
    const uint32_t alpha = above >> 24;
    uint32_t blend = 0;
    for (int shift : {0, 8, 16, 24})
        blend |= (((below >> shift & 255) * (255 - alpha) + (above >> shift & 255) * alpha + 127) / 255) << shift;
    return blend;
}

engine::Image& GameUtils::CombineTextures(engine::Image& background, const engine::Image& foreground) {
    for (int y = 0; y < std::min(background.Height(), foreground.Height()); ++y)
        for (int x = 0; x < std::min(background.Width(), foreground.Width()); ++x)
            background.Row(y)[x] = BlendedPixel(background.Row(y)[x], foreground.Row(y)[x]);
    return background;
}
