#pragma once

#include "engine/assets/Asset.h"

#include <string_view>

namespace engine {

/// Makes the assets with certain names for which there is no file, as stand-ins for art. LoadAsset() asks the rules
/// last, so a file or a bundle with the same name always wins. Declared once, as a constant of a source file; the class
/// that the function returns is the kind:
///
///     static const AssetRule hats("*_Hat", [](const std::string& path) {
///         return std::make_unique<ObjectTemplate>(MakeFigurePartition(FigurePart::Hat, path));
///     });
///
/// In the pattern, "*" stands for any text and letter case is ignored. The longest matching pattern is tried first; a
/// function that returns null leaves the path to the next one. What a rule has made is shared like a loaded asset.
class AssetRule {
public:
    template <class Function>
    AssetRule(std::string_view pattern, Function)
        : pattern(pattern),
          getClass(&decltype(Function()(std::string()))::element_type::StaticClass),
          make([](const std::string& path) -> std::unique_ptr<Asset> { return Function()(path); }) {
        Register();
    }

    /// The asset that a rule makes for the path, or its part of this class; null if no rule does.
    static Object* Load(std::string_view path, const Class& type);

private:
    void Register() const;

    std::string_view pattern;
    const Class& (*getClass)();
    std::unique_ptr<Asset> (*make)(const std::string& path);
};

/// "Hero" for "Icons/Hero".
inline std::string NameInPath(std::string_view path) {
    return std::string(path.substr(path.rfind('/') + 1));
}

}  // namespace engine
