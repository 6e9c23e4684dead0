/*
 * Keeps the buff templates by id. The combat tables arrive at InitTemplateFromCache, which passes
 * the buff rows through ParseBuff, and GetTemplate then hands out shared, read-only templates.
 */
#include "gamedata/templates/heroes/BuffTemplateManager.h"

#include "engine/base/Global.h"
#include "gamedata/schema/Combat.h"
#include "gamedata/templates/tables/TableReader.h"

namespace game {

// Nothing here uses the variable by name: constructing it at program start hands over the method
// that takes the tables.
static const TableReader reader(Reader::BuffTemplateManager, &BuffTemplateManager::InitTemplateFromCache);

// SpecialState and the two attachments are cast from the row's numbers, so the values of those
// enumerators are part of the table's format and can't be reordered freely.
static BuffTemplate ParseBuff(const VQ::DataCache::BuffTemplate& row) {
    return {
        .ID = row.Id(),
        .Name = GetString(row.Name()),
        .LifeTurn = row.EffectTurns(),
        .StackNum = row.StackNum(),
        .Buff = GetString(row.Buff()),
        .SpecialState = static_cast<eSpecialBuffState>(row.SpecialState()),
        .OnceFX = GetString(row.OnceFX()),
        .OnceFXAttachment = static_cast<MoveEditor::BodyPart>(row.OnceFXAttachment()),
        .LoopFX = GetString(row.LoopFX()),
        .LoopFXAttachment = static_cast<MoveEditor::BodyPart>(row.LoopFXAttachment()),
    };
}

BuffTemplateManager& BuffTemplateManager::Instance() {
    static Global<BuffTemplateManager> manager;
    return *manager;
}

void BuffTemplateManager::InitTemplateFromCache(const VQ::DataCache::ConditionCombat& tables) {
    buffs.Read(tables.Buffs(), ParseBuff, &BuffTemplate::ID, "");
}

std::shared_ptr<const BuffTemplate> BuffTemplateManager::GetTemplate(int32_t id) const {
    return buffs.Get(id, "GetTemplate: buff not found, id = {0}");
}

}  // namespace game
