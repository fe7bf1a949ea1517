#include "promotions/engine/config/ValueObject.h"

#include <cmath>
#include <utility>

#include "engine/base/Math.h"
#include "engine/base/Text.h"
#include "promotions/engine/config/Utils.h"

namespace tessaron::promotionsystem {

using engine::JsonKind;

void WritePlain(int64_t& field, const Value& value) {
    if (value.IsText())
        engine::Parse(value.Text(), field);
    else if (value.IsNull() || value.IsInteger() || value.Kind() == JsonKind::Bool)
        field = value.Integer(value.Bool());
    else if (std::abs(value.Number(NAN)) < 9e18)
        field = engine::RoundToInt64(value.Number());
}

void WritePlain(int& field, const Value& value) {
    int64_t wide = field;
    WritePlain(wide, value);
    if (std::in_range<int>(wide)) field = static_cast<int>(wide);
}

void WritePlain(double& field, const Value& value) {
    if (value.IsText())
        engine::Parse(value.Text(), field);
    else if (!value.IsList() && !value.IsObject())
        field = value.Number(value.Bool());
}

void WritePlain(bool& field, const Value& value) {
    if (value.IsNull() || value.Kind() == JsonKind::Bool) field = value.Bool();
}

void WritePlain(std::string& field, const Value& value) {
    field = Utils::textOf(value);
}

void WritePlain(OptionalText& field, const Value& value) {
    field = value.IsNull() ? OptionalText() : Utils::textOf(value);
}

void WritePlain(std::optional<Date>& field, const Value& value) {
    if (std::optional<Date> date = PropertyList::ToDate(value); date || value.IsNull()) field = date;
}

}  // namespace tessaron::promotionsystem
