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
    static bool LoadScene(const std::string& name);  // adds a scene and wakes it; false if it can't be read
    static SceneObject* Template(std::string_view name);
    static void DropTemplates();
    // Of a living component, with a text as content would have it.
    static void ChangeField(Component& component, std::string_view name, std::string_view text);
    static void Report(const ContentFile* file, int line, std::string_view problem);

private:
    // Everything is made first; fields are set when all that they may refer to is there.
    struct Pending {
        SceneObject* object;
        Component* component;  // nullptr: attributes of the object itself
        const ContentFile* file;
        void* element;
    };
    bool AddFile(std::string_view path, SceneObject* parent, Scene* scene);
    SceneObject* Make(std::string_view name, SceneObject* parent, Scene* scene);
    // With `amend`, children of the same name and components of the same type are taken again instead of made anew.
    void Build(SceneObject& object, const pugi::xml_node& element, const ContentFile& file, bool amend);
    void AddChildren(const pugi::xml_node& element, const ContentFile& file, SceneObject* parent, Scene* scene,
                     bool amend);
    void AddComponent(SceneObject& object, const pugi::xml_node& element, const ContentFile& file, bool amend);
    bool Deeper(const ContentFile& file, int line);  // false when files use each other without end
    void SetFields();
    static void SetField(Component& component, std::string_view name, const FieldSource& source);
    static void SetOfObject(SceneObject& object, std::string_view name, const FieldSource& source);

    std::vector<Pending> pending_;
    int depth_ = 0;  // of files within files
};

}  // namespace engine
