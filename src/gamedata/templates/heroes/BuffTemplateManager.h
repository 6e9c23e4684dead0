#pragma once

#include "gamedata/templates/tables/TemplateIndex.h"
#include "gamedata/templates/world/MovePlaces.h"

namespace VQ::DataCache {
struct ConditionCombat;
}

namespace game {

/// States in which a fighter can't move. Of several, the one with the higher number is shown.
ENUM(eSpecialBuffState, None, Frozen, Stone)

/// A buff or debuff, which stays on a fighter for some turns.
struct BuffTemplate {
    int32_t ID = 0;
    std::string Name;
    int32_t LifeTurn = 0;
    int32_t StackNum = 0;
    /// The sprite of its icon.
    std::string Buff;
    eSpecialBuffState SpecialState = eSpecialBuffState::None;
    std::string OnceFX;
    MoveEditor::BodyPart OnceFXAttachment{};
    std::string LoopFX;
    MoveEditor::BodyPart LoopFXAttachment{};

    /// It works at once and doesn't stay.
    bool IsActiveImmediately() const { return LifeTurn == 0; }
    bool IsForever() const { return LifeTurn < 0; }
    // The names under which its effects are started and stopped.
    std::string OnceFXEventName() const { return OnceFX + std::to_string(ID); }
    std::string LoopFXEventName() const { return "_ImpactLoopFlag_" + LoopFX + std::to_string(ID); }
};

class BuffTemplateManager {
public:
    static BuffTemplateManager& Instance();

    void InitTemplateFromCache(const VQ::DataCache::ConditionCombat& tables);

    /// Null, with a warning, when there is none.
    std::shared_ptr<const BuffTemplate> GetTemplate(int32_t id) const;

private:
    TemplateIndex<int32_t, BuffTemplate> buffs;
};

}  // namespace game
