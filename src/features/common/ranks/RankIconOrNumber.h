#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
class Sprite;
}  // namespace engine

namespace game {

/// The rank in a row of a leaderboard, as an icon or a number. In layouts, its name is RankBadge.
class RankIconOrNumber : public Component {
    DESCRIBE(RankIconOrNumber, Component)
public:
    /// Optional.
    Ref<Label> m_Number;
    Ref<Sprite> m_Sprite;

    /// The first rank is 0.
    int32_t Rank() const { return m_Rank; }
    void SetRank(int32_t rank);

private:
    int32_t m_Rank = 0;
};

}  // namespace game
