/*
 * Keeps the layer names in a table of 32 slots, which LayerName constants fill and the lookups
 * search.
 */
#include "engine/scene/Layers.h"

#include <algorithm>
#include <array>

namespace engine {

// Filled before main(); it never changes after that.
static std::array<std::string_view, 32>& Names() {
    // Built at first use, so constants in other source files can fill it in whatever order they
    // are initialized.
    static std::array<std::string_view, 32> names;
    return names;
}

static const LayerName defaultLayer(0, "Default");

LayerName::LayerName(int number, std::string_view name) {
    Names().at(number) = name;
}

int FindLayer(std::string_view name) {
    const auto found = std::ranges::find(Names(), name);
    // Unused slots hold empty names, so an empty name would otherwise match the first of them.
    return name.empty() || found == Names().end() ? -1 : int(found - Names().begin());
}

uint32_t GetLayerMask(std::initializer_list<std::string_view> names) {
    uint32_t mask = 0;
    for (std::string_view name : names) {
        const int layer = FindLayer(name);
        if (layer >= 0) mask |= 1u << layer;
    }
    return mask;
}

}  // namespace engine
