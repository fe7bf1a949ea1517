#pragma once
// Turns content files into objects; game code needs Content.h and World.h only.
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace pugi {
class xml_node;
}

namespace engine {

class ContentFile;
class FieldSource;

class ContentReader {
public:
    static bool LoadScene(const std::string& name);  // adds and activates a scene; false if it can't be read
    static SceneObject* Template(std::string_view name);
    static void DropTemplates();
    // Sets a field at run time, from a text as in a content file.
    static void ChangeField(Component& component, std::string_view name, std::string_view text);
    static void Report(const ContentFile* file, int line, std::string_view problem);

private:
    // An element whose fields are still to be set: that waits until all objects exist, as fields refer to them.
    struct Pending {
        SceneObject* object;
        Component* component;  // nullptr: attributes of the object itself
        const ContentFile* file;
        void* element;
    };
    bool AddFile(std::string_view path, SceneObject* parent, Scene* scene);
    SceneObject* Make(std::string_view name, SceneObject* parent, Scene* scene);
    // With `amend`, an existing child of that name or component of that type is changed, instead of adding another.
    void Build(SceneObject& object, const pugi::xml_node& element, const ContentFile& file, bool amend);
    void AddChildren(const pugi::xml_node& element, const ContentFile& file, SceneObject* parent, Scene* scene,
                     bool amend);
    void AddComponent(SceneObject& object, const pugi::xml_node& element, const ContentFile& file, bool amend);
    bool Deeper(const ContentFile& file, int line);  // false beyond 32 nested files: they include each other
    void SetFields();
    static void SetField(Component& component, std::string_view name, const FieldSource& source);
    static void SetOfObject(SceneObject& object, std::string_view name, const FieldSource& source);

    std::vector<Pending> pending_;
    int depth_ = 0;  // how many files within files are being read
};

}  // namespace engine
