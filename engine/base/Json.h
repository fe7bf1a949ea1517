#pragma once
// A value of a JSON text. Values never change, and copies share their contents, on any thread: a copied part of a tree
// stays valid when the tree is replaced. To build or change a value, fill a JsonObject or a JsonList and wrap it:
//
//     JsonObject record{{"name", "Ali"}, {"level", 3}};
//     record["goals"] = JsonList{1, 0, 2};
//     std::string text = Json(record).WriteCompact();
#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/base/OrderedMap.h"

namespace engine {

class Json;
using JsonList = std::vector<Json>;
using JsonObject = OrderedMap<std::string, Json>;

// 2 is an integer; 2.0, 2e0 and whole numbers beyond 64 bits are doubles.
enum class JsonKind { Null, Bool, Integer, Double, Text, List, Object };

class Json {
public:
    Json() = default;  // null
    Json(bool v) : kind_(JsonKind::Bool), bool_(v) {}
    Json(double v) : kind_(JsonKind::Double), double_(v) {}
    Json(float v);  // the double whose text is the float's own: 0.1f is 0.1
    Json(std::string v);
    Json(std::string_view v) : Json(std::string(v)) {}
    Json(const char* v) : Json(std::string(v)) {}
    Json(const void*) = delete;  // would count as a boolean
    Json(JsonList v);
    Json(JsonObject v);
    template <class I>
        requires(std::is_integral_v<I>)
    Json(I v) : kind_(JsonKind::Integer), integer_(static_cast<int64_t>(v)) {}

    JsonKind Kind() const { return kind_; }
    bool IsNull() const { return Kind() == JsonKind::Null; }
    bool IsText() const { return Kind() == JsonKind::Text; }
    bool IsInteger() const { return Kind() == JsonKind::Integer; }
    bool IsList() const { return Kind() == JsonKind::List; }
    bool IsObject() const { return Kind() == JsonKind::Object; }

    // The value if it is of that kind, else `otherwise`.
    bool Bool(bool otherwise = false) const;
    int64_t Integer(int64_t otherwise = 0) const;
    double Number(double otherwise = 0) const;  // an integer or a double
    const std::string& Text() const;            // else empty
    const JsonList& List() const;               // else empty
    const JsonObject& Object() const;           // else empty

    const Json& operator[](std::string_view key) const;  // null where there is none
    bool operator==(const Json& other) const;

    std::string WriteCompact() const;
    std::string WritePretty() const;  // two spaces a level, one member or item a line

private:
    JsonKind kind_ = JsonKind::Null;
    union {
        bool bool_;
        int64_t integer_ = 0;
        double double_;
    };
    std::shared_ptr<const void> shared_;  // the text, list or object
};

// Reads a whole text. A key that comes twice keeps its last value. At most 100 levels and 16 MB. When it fails, the
// value is left alone, and the error tells line and reason.
bool ParseJson(std::string_view text, Json& value, std::string* error = nullptr);

}  // namespace engine
