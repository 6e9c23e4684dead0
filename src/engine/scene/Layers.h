#pragma once

#include <cstdint>
#include <initializer_list>
#include <string_view>

namespace engine {

/// Names one of the 32 layers, which cameras, lights and casts tell scene objects apart by. Declared once, as a
/// constant of a source file:
///
///     static const LayerName ground(8, "Ground");
class LayerName {
public:
    LayerName(int number, std::string_view name);
};

inline constexpr uint32_t kAllLayers = ~0u;

/// The layer's number, or -1 when there is none of this name.
int FindLayer(std::string_view name);
/// One bit for each of the layers; names that there aren't add nothing.
uint32_t GetLayerMask(std::initializer_list<std::string_view> names);

}  // namespace engine
