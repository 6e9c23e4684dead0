#pragma once

#include "core/Names.h"
#include "engine/base/maths/Maths.h"
#include "engine/scene/Component.h"

#include <string>

namespace game {

struct AnimModle {
    std::string ModleName;
    Vec3 Pos{0};
};

/// Places one model at a fixed position in the creation scene, which a product has to add.
class CreateModleUtil : public Component {
    DESCRIBE(CreateModleUtil, Component)
public:
    AnimModle TestData{.ModleName = "P001-Variant"};

    void CreateModel() { CreateModelAsync(TestData); }
    TaskHandle CreateModelAsync(const AnimModle& data);
};

}  // namespace game
