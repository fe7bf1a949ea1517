#include "engine/scene/Type.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <unordered_map>

namespace engine {

namespace {

struct Registry {
    std::unordered_map<std::type_index, std::unique_ptr<TypeInfo>> types;
    std::unordered_map<std::type_index, Fields> records;
};
Registry& Known() {
    static Registry registry;
    return registry;
}

std::string ShortName(std::type_index type) {
    int status = 0;
    char* full = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string name = full ? full : type.name();
    std::free(full);
    size_t at = name.rfind(':');
    return at == name.npos ? name : name.substr(at + 1);
}

}  // namespace

struct TypeInfo::Tables {
    struct Forms {
        const MethodInfo* plain = nullptr;
        const MethodInfo* withArgument = nullptr;
    };
    std::vector<const FieldInfo*> fields;
    std::unordered_map<std::string_view, const FieldInfo*> fieldsByName;
    std::unordered_map<std::string_view, Forms> methodsByName;
};

TypeInfo& TypeInfo::Register(std::type_index type, Maker make, int hooks) {
    std::unique_ptr<TypeInfo>& info = Known().types[type];
    if (!info) {
        info = std::make_unique<TypeInfo>();
        info->name_ = ShortName(type);
        info->type_ = type;
        info->make_ = make;
        info->hooks_ = hooks;
    }
    return *info;
}

const TypeInfo* TypeInfo::Base() const {
    if (type_ == typeid(Component)) return nullptr;
    auto found = Known().types.find(base_);
    return found == Known().types.end() ? &TypeOf<Component>() : found->second.get();
}

bool TypeInfo::IsA(const TypeInfo& other) const {
    for (const TypeInfo* info = this; info; info = info->Base())
        if (info == &other) return true;
    return false;
}

std::vector<const TypeInfo*> TypeInfo::Needs() const {
    std::vector<const TypeInfo*> all;
    for (const TypeInfo* info = this; info; info = info->Base())
        all.insert(all.end(), info->needs_.begin(), info->needs_.end());
    return all;
}

const TypeInfo::Tables& TypeInfo::AllTables() const {
    if (tables_) return *tables_;
    auto tables = std::make_shared<Tables>();
    if (const TypeInfo* base = Base()) *tables = base->AllTables();
    for (const auto& field : fields_) {
        tables->fields.push_back(field.get());
        tables->fieldsByName[field->name] = field.get();
    }
    for (const MethodInfo& method : methods_) {
        Tables::Forms& forms = tables->methodsByName[method.name];
        (method.takesArgument ? forms.withArgument : forms.plain) = &method;
    }
    tables_ = tables;
    return *tables_;
}

const FieldInfo* TypeInfo::FindField(std::string_view name) const {
    const auto& fields = AllTables().fieldsByName;
    auto found = fields.find(name);
    return found == fields.end() ? nullptr : found->second;
}

int TypeInfo::PlaceOfField(std::string_view name) const {
    const auto& fields = AllTables().fields;
    auto found = std::find(fields.begin(), fields.end(), FindField(name));
    return static_cast<int>(found - fields.begin());
}

std::vector<const FieldInfo*> TypeInfo::AllFields() const {
    return AllTables().fields;
}

const MethodInfo* TypeInfo::FindMethod(std::string_view name, bool withArgument) const {
    const auto& methods = AllTables().methodsByName;
    auto found = methods.find(name);
    if (found == methods.end()) return nullptr;
    const Tables::Forms& forms = found->second;
    const MethodInfo* preferred = withArgument ? forms.withArgument : forms.plain;
    return preferred ? preferred : withArgument ? forms.plain : forms.withArgument;
}

const TypeInfo* TypeInfo::Find(std::string_view name) {
    static std::unordered_map<std::string_view, const TypeInfo*> byName;
    auto found = byName.find(name);
    if (found != byName.end()) return found->second;
    for (const auto& [type, info] : Known().types)
        if (info->name_ == name) return byName[info->name_] = info.get();
    return nullptr;
}

const Fields* FieldsOfRecord(std::type_index type) {
    auto found = Known().records.find(type);
    return found == Known().records.end() ? nullptr : &found->second;
}

void AddRecordField(std::type_index type, std::unique_ptr<FieldInfo> field) {
    Known().records[type].push_back(std::move(field));
}

bool ParseRecord(const Fields* fields, void* record, const FieldSource& source) {
    if (!fields) return source.Fail("a field of a type that can't be read from content");
    bool good = true;
    for (const auto& [name, member] : source.Members()) {
        const FieldInfo* field = nullptr;
        for (const auto& known : *fields)
            if (known->name == name) field = known.get();
        good = (field ? field->Parse(record, member) : member.Fail(Str("unknown field '", name, "'"))) && good;
    }
    return good;
}

void RedirectRecord(const Fields* fields, void* record, const CloneMap& map) {
    if (!fields) return;
    for (const auto& field : *fields) field->Copy(record, record, map);
}

std::string RecordText(const Fields* fields, const void* record) {
    std::string text;
    if (fields)
        for (const auto& field : *fields)
            text += (text.empty() ? "" : " ") + Str(field->name, "=", field->Get(record).Text());
    return "(" + text + ")";
}

bool ParseFloats(std::string_view text, float* numbers, int count) {
    for (int i = 0; i < count; ++i) {
        text = Trim(text);
        size_t end = text.find_first_of(" ,\t\n");
        if (!Parse(text.substr(0, end), numbers[i])) return false;
        text = end == text.npos ? "" : text.substr(text[end] == ',' ? end + 1 : end);
        if (std::string_view rest = Trim(text); rest.starts_with(',')) text = rest.substr(1);
    }
    return Trim(text).empty();
}

bool ParseColor(std::string_view text, Color& color) {
    if (!text.starts_with('#')) {
        float numbers[4] = {1, 1, 1, 1};
        if (!ParseFloats(text, numbers, 4) && !ParseFloats(text, numbers, 3)) return false;
        color = {numbers[0], numbers[1], numbers[2], numbers[3]};
        return true;
    }
    text.remove_prefix(1);
    size_t digits = text.size() == 3 || text.size() == 4 ? 1 : 2;
    if (text.size() % digits || text.size() / digits < 3 || text.size() / digits > 4) return false;
    float parts[4] = {1, 1, 1, 1};
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        int digit = c >= '0' && c <= '9'   ? c - '0'
                    : c >= 'a' && c <= 'f' ? c - 'a' + 10
                    : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                           : -1;
        if (digit < 0) return false;
        float& part = parts[i / digits];
        part = (i % digits ? part * 16 : 0.0f) + static_cast<float>(digits == 1 ? digit * 17 : digit);
    }
    for (size_t i = 0; i < text.size() / digits; ++i) parts[i] /= 255.0f;
    color = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}

std::string_view WithoutNamespace(std::string_view className) {
    return className.substr(className.rfind(':') + 1);
}

std::string FieldNameOf(std::string_view property) {
    std::string name(property);
    if (name[0] >= 'A' && name[0] <= 'Z') name[0] += 'a' - 'A';
    return name;
}

}  // namespace engine
