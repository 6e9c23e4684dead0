/*
 * Finds the rules whose pattern fits a path and lets them make an asset, once per rule and path.
 * Rules register themselves before main(); Load() then walks them in their sorted order until one
 * provides the wanted class.
 */
#include "engine/assets/AssetRule.h"

#include "engine/assets/ObjectTemplate.h"
#include "engine/base/Global.h"
#include "engine/base/text/Text.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

// Filled before main(), the longest pattern first; it never changes after that.
std::vector<const AssetRule*>& Rules() {
    // Created on first use, so it exists whichever source file's rules are constructed first.
    static auto* rules = new std::vector<const AssetRule*>;
    return *rules;
}

// The path is in lower case, so spellings that differ only in case share one asset.
Global<std::map<std::pair<const AssetRule*, std::string>, Ref<Asset>>> madeAssets;

bool Matches(std::string_view pattern, std::string_view path) {
    const size_t star = pattern.find('*');
    if (star == std::string_view::npos) return EqualsIgnoringCase(pattern, path);
    if (!EqualsIgnoringCase(pattern.substr(0, star), path.substr(0, star))) return false;
    // The star may also stand for nothing or for the whole rest. For "*_Hat" and "Red_Hat", the
    // try at position 3 succeeds.
    for (size_t rest = star; rest <= path.size(); ++rest) {
        if (Matches(pattern.substr(star + 1), path.substr(rest))) return true;
    }
    return false;
}

}  // namespace

void AssetRule::Register() const {
    Rules().push_back(this);
    // Equal lengths go by the text, so that the order never depends on the linker.
    std::ranges::sort(Rules(), std::greater(),
                      [](const AssetRule* rule) { return std::pair(rule->pattern.size(), rule->pattern); });
}

Object* AssetRule::Load(std::string_view path, const Class& type) {
    const Class& wanted = ObjectTemplate::KindFor(type);
    for (const AssetRule* rule : Rules()) {
        const Class& kind = rule->getClass();
        // The kind may also be a base of the wanted class, since the asset made can be of a
        // derived one. FindPart() decides below.
        if (!(kind.Is(wanted) || wanted.Is(kind)) || !Matches(rule->pattern, path)) continue;
        Ref<Asset>& asset = (*madeAssets)[{rule, ToLower(path)}];
        if (!asset) {
            std::unique_ptr<Asset> made = rule->make(std::string(path));
            // The entry stays empty, so the rule is asked again next time.
            if (!made) continue;
            made->SetName(NameInPath(path));
            asset = &KeepAsset(std::move(made));
        }
        asset->Keep();
        if (Object* part = asset->FindPart(type)) return part;
    }
    return nullptr;
}

}  // namespace engine
