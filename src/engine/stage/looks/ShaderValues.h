#pragma once

#include "engine/base/maths/Colour.h"
#include "engine/base/maths/Maths.h"
#include "engine/stage/looks/Texture.h"

#include <map>
#include <set>
#include <string>
#include <variant>

namespace engine {

/// What shaders read: values by names like "_Tint1", and keywords that switch parts of them on.
class ShaderValues {
public:
    using Any = std::variant<float, Colour, Vec4, Mat4, Ref<Texture>>;

    void Set(std::string_view name, double number) { Set(name, Any(float(number))); }
    void Set(std::string_view name, const Any& value);

    bool Has(std::string_view name) const { return values.find(name) != values.end(); }
    /// The value if it has type T.
    template <class T>
    T Get(std::string_view name, const T& otherwise = {}) const {
        const auto found = values.find(name);
        const T* value = found == values.end() ? nullptr : std::get_if<T>(&found->second);
        return value ? *value : otherwise;
    }

    std::set<std::string> keywords;

private:
    std::map<std::string, Any, std::less<>> values;
};

}  // namespace engine
