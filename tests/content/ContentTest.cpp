// Reads each file below content/ as the game does, and reports everything that is wrong, with file and line.
#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <set>

#include "app/LocalizationManager.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/Sound.h"
#include "engine/base/Xml.h"
#include "engine/draw/Material.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/scene/Content.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/storage/TemporaryData.h"

using namespace engine;

namespace {

// Without ".xml" and the name of the folder.
std::vector<std::string> FilesIn(const std::string& folder) {
    std::vector<std::string> files;
    std::filesystem::path root = Content::Folder() + "/" + folder;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root))
        if (entry.path().extension() == ".xml")
            files.push_back(entry.path().lexically_relative(root).replace_extension().string());
    std::ranges::sort(files);
    return files;
}

// Clips look up what they animate when they are first played, and they call methods at given times.
void CheckClips(SceneObject& owner, const std::vector<std::shared_ptr<Clip>>& clips, SceneObject* content) {
    Pose pose(Pose::Rest::AsItIs);
    for (const auto& clip : clips) {
        pose.Bind(clip, owner, content);
        for (const ClipEvent& event : clip->Events()) {
            bool answered = std::ranges::any_of(owner.Components(), [&](const Component* component) {
                return component && component->Type().FindMethod(event.method, false);
            });
            if (!answered)
                Content::Report(clip->File(), clip->Line(),
                                Str("nothing on ", owner.Path(), " answers to ", event.method));
        }
    }
}

void CheckAnimations(SceneObject& root) {
    for (Animator* animator : root.GetAllBelow<Animator>(true))
        CheckClips(animator->Owner(), animator->Clips(), animator->content.Get());
    for (ClipPlayer* player : root.GetAllBelow<ClipPlayer>(true)) {
        std::vector<std::shared_ptr<Clip>> clips;
        for (const auto& state : player->Clips()) clips.push_back(state->GetClip());
        CheckClips(player->Owner(), clips, nullptr);
    }
}

// Some text fields contain the name of a text, a sound or a clip.
void CheckName(const std::string& file, int line, std::string_view field, const std::string& value) {
    if (field == "key" || field.ends_with("extId")) {
        for (const char* language : {"fa", "en"}) {
            std::string text;
            if (!LocalizationManager::Instance()->TryGetLocaleStringWithLocale(language, value, text))
                Content::Report(file, line, Str("there is no text '", value, "' in ", language));
        }
    } else if (field == "sound" || field.ends_with("SoundName")) {
        if (!Sound::Get(value)) Content::Report(file, line, Str("there is no sound '", value, "'"));
    } else if (field == "clips") {
        for (const std::string& clip : Split(value, ';'))
            if (!Clip::Exists(Trim(clip))) Content::Report(file, line, Str("there is no clip '", Trim(clip), "'"));
    }
}

void CheckNames(const std::string& file, const XmlElement& element, std::set<std::string>& included) {
    for (const auto& [name, value] : element.attributes) {
        if (element.name == "include")
            included.insert(value);
        else if (!value.empty())
            CheckName(file, element.line, name, value);
    }
    for (const XmlElement& child : element.children) CheckNames(file, child, included);
}

TEST(Content, FitsTogether) {
    TemporaryData data;
    std::set<std::string> included;
    {
        TestWorld world;
        World::Create("texts")->AddComponent<LocalizationManager>();
        for (const std::string& file : FilesIn("")) {
            XmlElement root;
            if (Content::Read(file, root)) CheckNames(file + ".xml", root, included);
        }
        for (const std::string& file : FilesIn("animations")) {
            XmlElement root;
            if (Content::Read("animations/" + file, root) && root.name == "machine")
                StateMachine::Find(file);
            else
                Clip::FindAll(file);
        }
        for (const std::string& file : FilesIn("templates"))
            if (SceneObject* made = Content::Template(file)) CheckAnimations(*made);
        Material::Exists("");  // reads all
        PhysicsMaterial::Exists("");
    }
    for (const std::string& scene : FilesIn("scenes")) {
        TestWorld world;
        World::LoadSceneNow(scene);
        for (SceneObject* root : World::Roots()) CheckAnimations(*root);
    }
    for (const char* folder : {"screens/", "match/"})
        for (const std::string& file : FilesIn(folder))
            if (!included.contains(folder + file)) Content::Report(folder + file + ".xml", 1, "no scene includes it");

    std::string found;
    for (const std::string& problem : Content::TakeProblems())
        if (found.find(problem) == found.npos) found += problem + "\n";
    EXPECT_EQ(found, "");
}

}  // namespace
