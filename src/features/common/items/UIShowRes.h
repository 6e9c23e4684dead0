#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

/// An amount of a currency, such as "gold".
struct ShowResData {
    std::string id;
    int32_t count = 0;
};

/// A currency's icon and an amount. In layouts, its name is ResAmount.
class UIShowRes : public Component {
    DESCRIBE(UIShowRes, Component)
public:
    Ref<Sprite> m_ResIcon;
    Ref<Label> m_ResLabel;

    const ShowResData& Data() const { return m_Data; }
    void SetData(const ShowResData& data);

private:
    ShowResData m_Data;
};

}  // namespace game
