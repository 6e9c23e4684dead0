#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/standins/Props.h"

#include <string>
#include <vector>

namespace engine {

class Asset;
class Material;

/// The look of a stand-in level: when it is created, it puts up ground and props as children named like their shapes.
/// docs/stage.md has an example.
class Scenery : public Component {
    DESCRIBE(Scenery, Component)
public:
    struct Item {
        DESCRIBE_RECORD(Item)
        PropShape shape = PropShape::Block;
        Vec3 at{0};
        /// Factors for its width, height and depth.
        Vec3 size{1};
        /// Degrees about the upright axis.
        float turn = 0;
        /// The colour of the main part; clear keeps the shape's own.
        Colour colour = Colour::clear;
        /// The layer of a solid item, which gets a box collider; empty for others.
        std::string solid;

        /// Several stand in a row, `step` apart, or else are strewn over an `area` (x by z) around `at`, each turned
        /// and sized a little differently. The middle of the area, as large as `clearing`, stays free.
        int count = 1;
        Vec3 step{0};
        Vec2 area{0};
        Vec2 clearing{0};
    };

    std::vector<Item> items;

    void OnCreated() override;
    void OnDestroyed() override;

private:
    void PutUp(const Item& item, Material& material);

    std::vector<Ref<Asset>> ownAssets;
};

}  // namespace engine
