#include "engine/scene/Content.h"

#include <algorithm>
#include <map>
#include <pugixml.hpp>
#include <utility>

#include "engine/base/Installation.h"
#include "engine/base/Xml.h"
#include "engine/scene/ContentReader.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Time.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/WorldState.h"
#include "engine/storage/Files.h"

namespace engine {

class ContentFile {
public:
    std::string path;
    pugi::xml_document document;
    std::vector<size_t> lineStarts;
    bool good = false;

    int LineAt(std::ptrdiff_t offset) const {
        auto at = std::upper_bound(lineStarts.begin(), lineStarts.end(),
                                   static_cast<size_t>(std::max<std::ptrdiff_t>(offset, 0)));
        return static_cast<int>(at - lineStarts.begin());
    }
    int LineOf(const pugi::xml_node& element) const { return LineAt(element.offset_debug()); }

    // Read once; a file that can't be read is reported once.
    static const ContentFile& Get(std::string_view path, const std::string* given = nullptr);
};

namespace {

struct Store {
    std::string folder = Installation::AuthoredContent();
    std::vector<std::string> addedFolders;  // the newest first
    std::map<std::string, std::unique_ptr<ContentFile>, std::less<>> files;
    std::map<std::string, std::string, std::less<>> values;
    bool valuesRead = false;
    std::map<std::string, SceneObject*, std::less<>> templates;
    SceneObject* templateRoot = nullptr;
    std::vector<std::string> problems;
};
Store& Stored() {
    static Store store;
    return store;
}

pugi::xml_node Node(void* element) {
    return pugi::xml_node(static_cast<pugi::xml_node_struct*>(element));
}

std::string AuthoredOrMade(std::string_view file) {
    std::string authored = Str(Stored().folder, "/", file);
    if (Files::IsFile(authored)) return authored;
    std::string made = Str(Installation::MadeContent(), "/", file);
    for (const std::string& folder : Stored().addedFolders)
        if (std::string added = Str(folder, "/", file); Files::IsFile(added) && !Files::IsFile(made)) return added;
    return made;
}

}  // namespace

const ContentFile& ContentFile::Get(std::string_view path, const std::string* given) {
    std::unique_ptr<ContentFile>& file = Stored().files[std::string(path)];
    if (file) return *file;
    file = std::make_unique<ContentFile>();
    file->path = path;
    std::string text = given ? *given : std::string();
    if (!given && !Files::Read(AuthoredOrMade(path), text)) {
        ContentReader::Report(file.get(), 0, "there is no such file");
        return *file;
    }
    file->lineStarts.push_back(0);
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] == '\n') file->lineStarts.push_back(i + 1);
    pugi::xml_parse_result result = file->document.load_buffer(text.data(), text.size());
    if (!result) ContentReader::Report(file.get(), file->LineAt(result.offset), result.description());
    file->good = result;
    return *file;
}

void ForgetContentFiles() {
    Stored().files.clear();
}

// --- Content

void Content::SetFolder(std::string_view folder) {
    ContentReader::DropTemplates();
    Stored() = Store{};
    Stored().folder = folder;
}
const std::string& Content::Folder() {
    return Stored().folder;
}
void Content::AddFolder(std::string_view folder) {
    std::vector<std::string>& folders = Stored().addedFolders;
    std::erase(folders, folder);
    folders.emplace(folders.begin(), folder);
}
std::string Content::FileOf(std::string_view path) {
    return AuthoredOrMade(Str(path, ".xml"));
}

SceneObject* Content::Template(std::string_view name, const std::string& xml) {
    ContentFile::Get(Str("templates/", name, ".xml"), &xml);
    return Template(name);
}
SceneObject* Content::Template(std::string_view name) {
    return ContentReader::Template(name);
}

bool Content::Read(std::string_view path, XmlElement& root) {
    std::string text, error;
    std::string file = Str(path, ".xml");
    if (!Files::ReadText(FileOf(path), text)) return Report(file, 0, "there is no such file");
    return ParseXml(text, root, &error) || Report(file, 0, error);
}

bool Content::Report(std::string_view file, int line, std::string_view problem) {
    std::string text = Str(file, line > 0 ? Str(":", line) : "", ": ", problem);
    Log::Error(text);
    Stored().problems.push_back(std::move(text));
    return false;
}

std::vector<std::string> Content::TakeProblems() {
    return std::exchange(Stored().problems, {});
}

std::string Content::Expand(std::string_view text) {
    if (!text.starts_with('$') || text.size() < 2) return std::string(text);
    Store& store = Stored();
    if (!store.valuesRead) {
        store.valuesRead = true;
        if (Files::IsFile(store.folder + "/values.xml"))
            for (const pugi::xml_node& value :
                 ContentFile::Get("values.xml").document.document_element().children("value"))
                store.values[value.attribute("name").value()] = value.attribute("is").value();
    }
    auto found = store.values.find(text.substr(1));
    return found == store.values.end() ? std::string(text) : Expand(found->second);
}

// --- Fields

std::string_view FieldSource::Text() const {
    return text_;
}

FieldSource FieldSource::Attribute(std::string_view value) const {
    FieldSource part = *this;
    part.element_ = nullptr;
    part.text_ = Content::Expand(value);
    return part;
}

FieldSource FieldSource::Element(void* element) const {
    FieldSource part = Attribute(Node(element).text().get());
    part.element_ = element;
    if (file_) part.line_ = file_->LineOf(Node(element));
    return part;
}

std::vector<FieldSource> FieldSource::Items() const {
    std::vector<FieldSource> items;
    if (element_ && Node(element_).first_child().type() == pugi::node_element) {
        for (const pugi::xml_node& child : Node(element_))
            if (child.type() == pugi::node_element) items.push_back(Element(child.internal_object()));
    } else if (!Trim(text_).empty()) {
        for (const std::string& part : Split(text_, ';')) items.push_back(Attribute(Trim(part)));
    }
    return items;
}

std::vector<std::pair<std::string_view, FieldSource>> FieldSource::Members() const {
    std::vector<std::pair<std::string_view, FieldSource>> members;
    if (!element_) return members;
    for (const pugi::xml_attribute& attribute : Node(element_).attributes())
        members.emplace_back(attribute.name(), Attribute(attribute.value()));
    for (const pugi::xml_node& child : Node(element_))
        if (child.type() == pugi::node_element) members.emplace_back(child.name(), Element(child.internal_object()));
    return members;
}

SceneObject* FieldSource::Object(std::string_view path) const {
    SceneObject* found = path.starts_with('@') ? Content::Template(path.substr(1)) : owner_->FindNear(path);
    if (!found) Fail(Str("there is no object '", path, "'"));
    return found;
}

bool FieldSource::Fail(std::string_view problem) const {
    ContentReader::Report(file_, line_, problem);
    return false;
}

// --- ContentReader

void ContentReader::Report(const ContentFile* file, int line, std::string_view problem) {
    Content::Report(file ? file->path : "content", line, problem);
}

bool ContentReader::Deeper(const ContentFile& file, int line) {
    if (++depth_ <= 32) return true;
    Report(&file, line, "files use each other without end");
    return false;
}

bool ContentReader::AddFile(std::string_view path, SceneObject* parent, Scene* scene) {
    const ContentFile& file = ContentFile::Get(Str(path, ".xml"));
    pugi::xml_node root = file.document.document_element();
    if (file.good && Deeper(file, 1)) {
        if (std::string_view(root.name()) == "object")
            Build(*Make(root.attribute("name").value(), parent, scene), root, file, false);
        else
            AddChildren(root, file, parent, scene, false);
    }
    if (file.good) --depth_;
    return file.good;
}

SceneObject* ContentReader::Make(std::string_view name, SceneObject* parent, Scene* scene) {
    auto* object = new SceneObject;
    object->name_ = name;
    object->parent_ = parent;
    if (!parent) object->scene_ = scene;
    if (parent)
        parent->children_.push_back(object);
    else if (scene)
        scene->roots.push_back(object);
    return object;
}

static bool IsOfObject(std::string_view attribute) {
    constexpr std::string_view known[] = {"name",   "template", "tag",      "layer",
                                          "active", "position", "rotation", "scale"};
    return std::find(std::begin(known), std::end(known), attribute) != std::end(known);
}

void ContentReader::Build(SceneObject& object, const pugi::xml_node& element, const ContentFile& file, bool amend) {
    if (std::string_view name = element.attribute("template").value(); !name.empty()) {
        const ContentFile& original = ContentFile::Get(Str("templates/", name, ".xml"));
        if (!original.good)
            Report(&file, file.LineOf(element), Str("no template '", name, "'"));
        else if (Deeper(file, file.LineOf(element)))
            Build(object, original.document.document_element(), original, amend);
        if (original.good) --depth_;
        amend = true;
    }
    for (const pugi::xml_attribute& attribute : element.attributes()) {
        const TypeInfo* rectangle = IsOfObject(attribute.name()) ? nullptr : TypeInfo::Find("RectTransform");
        if (rectangle && std::none_of(object.components_.begin(), object.components_.end(),
                                      [&](Component* component) { return &component->Type() == rectangle; }))
            object.Attach(*rectangle);
    }
    pending_.push_back({&object, nullptr, &file, element.internal_object()});
    AddChildren(element, file, &object, nullptr, amend);
}

void ContentReader::AddChildren(const pugi::xml_node& element, const ContentFile& file, SceneObject* parent,
                                Scene* scene, bool amend) {
    for (const pugi::xml_node& child : element.children()) {
        std::string_view type = child.name();
        if (child.type() != pugi::node_element) continue;
        if (type == "object") {
            std::string_view name = child.attribute("name").value(), original = child.attribute("template").value();
            if (name.empty()) name = original.substr(original.rfind('/') + 1);
            if (name.empty()) Report(&file, file.LineOf(child), "an object without a name");
            SceneObject* known = amend ? parent->FindChild(name) : nullptr;
            Build(known ? *known : *Make(name, parent, scene), child, file, known != nullptr);
        } else if (type == "include") {
            AddFile(child.attribute("file").value(), parent, scene);
        } else if (parent) {
            AddComponent(*parent, child, file, amend);
        } else {
            Report(&file, file.LineOf(child), Str("<", type, "> outside of an object"));
        }
    }
}

void ContentReader::AddComponent(SceneObject& object, const pugi::xml_node& element, const ContentFile& file,
                                 bool amend) {
    const TypeInfo* type = TypeInfo::Find(element.name());
    if (!type || type->IsAbstract()) {
        Report(&file, file.LineOf(element), Str("no component is called ", element.name()));
        return;
    }
    Component* component = nullptr;
    for (Component* known : object.components_)
        if ((amend || type->Name() == "RectTransform") && known->Type().IsA(*type)) component = known;
    if (!component) component = object.Attach(*type);
    pending_.push_back({&object, component, &file, element.internal_object()});
}

void ContentReader::SetFields() {
    std::vector<Component*> changed;
    for (const Pending& pending : pending_) {
        FieldSource source;
        source.owner_ = pending.object;
        source.file_ = pending.file;
        source = source.Element(pending.element);
        auto members = source.Members();
        // Fields are set in the order of the class's table, whatever their order in the file.
        if (const TypeInfo* type = pending.component ? &pending.component->Type() : TypeInfo::Find("RectTransform"))
            std::stable_sort(members.begin(), members.end(), [&](const auto& a, const auto& b) {
                return type->PlaceOfField(a.first) < type->PlaceOfField(b.first);
            });
        for (const auto& [name, value] : members) {
            if (!pending.component && value.element_) continue;  // not fields, but the object's children and components
            if (pending.component)
                SetField(*pending.component, name, value);
            else
                SetOfObject(*pending.object, name, value);
        }
        if (pending.component) changed.push_back(pending.component);
    }
    for (size_t i = 0; i < changed.size(); ++i)
        if (std::find(changed.begin() + static_cast<std::ptrdiff_t>(i) + 1, changed.end(), changed[i]) == changed.end())
            changed[i]->OnFieldsChanged();
    pending_.clear();
}

void ContentReader::SetField(Component& component, std::string_view name, const FieldSource& source) {
    if (name == "enabled") {
        fields::Parse(source, component.enabled_);
        return;
    }
    const FieldInfo* field = component.Type().FindField(name);
    if (field)
        field->Parse(&component, source);
    else
        source.Fail(Str(component.Type().Name(), " has no field '", name, "'"));
}

void ContentReader::ChangeField(Component& component, std::string_view name, std::string_view text) {
    FieldSource source;
    source.owner_ = &component.Owner();
    source = source.Attribute(text);
    if (bool enabled; name == "enabled" && fields::Parse(source, enabled)) return component.SetEnabled(enabled);
    SetField(component, name, source);
    component.OnFieldsChanged();
}

void ContentReader::SetOfObject(SceneObject& object, std::string_view name, const FieldSource& source) {
    if (name == "tag")
        object.tag_ = source.Text();
    else if (name == "layer")
        object.layer_ = Layers::Number(source.Text());
    else if (name == "active")
        fields::Parse(source, object.activeSelf_);
    else if (name == "position")
        fields::Parse(source, object.localPosition_);
    else if (name == "rotation")
        fields::Parse(source, object.localRotation_);
    else if (name == "scale")
        fields::Parse(source, object.localScale_);
    else if (IsOfObject(name))
        return;
    else if (const TypeInfo* rectangle = TypeInfo::Find("RectTransform")) {
        for (Component* component : object.components_)
            if (&component->Type() == rectangle) return SetField(*component, name, source);
    } else
        source.Fail(Str("an object has no '", name, "'"));
}

bool ContentReader::LoadScene(const std::string& name) {
    auto& world = WorldState::Get();
    auto scene = std::make_unique<Scene>();
    scene->name = name;
    ContentReader reader;
    if (!reader.AddFile(Str("scenes/", name), nullptr, scene.get())) return false;
    std::vector<SceneObject*> roots = scene->roots;
    if (world.current->name.empty() && world.current->roots.empty()) world.current = nullptr;
    world.scenes.push_back(std::move(scene));
    if (!world.current) {
        std::erase_if(world.scenes, [](const auto& other) { return other->name.empty(); });
        world.current = world.scenes.back().get();
    }
    reader.SetFields();
    Time::SceneLoaded();
    World::Awaken(roots);
    return true;
}

SceneObject* ContentReader::Template(std::string_view name) {
    Store& store = Stored();
    if (auto found = store.templates.find(name); found != store.templates.end()) return found->second;
    const ContentFile& file = ContentFile::Get(Str("templates/", name, ".xml"));
    if (!file.good) return nullptr;
    ContentReader reader;
    if (!store.templateRoot) store.templateRoot = reader.Make("(templates)", nullptr, nullptr);
    pugi::xml_node root = file.document.document_element();
    std::string_view objectName = root.attribute("name").value();
    SceneObject* object =
        reader.Make(objectName.empty() ? name.substr(name.rfind('/') + 1) : objectName, store.templateRoot, nullptr);
    store.templates[std::string(name)] = object;
    reader.Build(*object, root, file, false);
    reader.SetFields();
    return object;
}

void ContentReader::DropTemplates() {
    Store& store = Stored();
    if (store.templateRoot) store.templateRoot->DestroyNow();
    store.templateRoot = nullptr;
    store.templates.clear();
}

}  // namespace engine
