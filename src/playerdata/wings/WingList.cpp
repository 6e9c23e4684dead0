/*
 * Keeps the player's wings in step with incoming data and adds up their bonuses from the template
 * tables. A full update rebuilds the list, fills in missing models and sorts it, whereas a merge
 * touches just the entries it names. Both go through Parse, which reuses the object that Find
 * returns.
 */
#include "playerdata/wings/WingList.h"

#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/maths/Clamp.h"
#include "engine/base/text/Numbers.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "gamedata/templates/heroes/CharacterConstants.h"

#include <algorithm>

namespace game {

using namespace QZ;

WingInfo WingData::Info() const {
    const auto row = EconemyTemplateManager::Instance().GetWingInfo(Id);
    return row ? *row : WingInfo();
}

WingModelInfo WingData::Model() const {
    const auto row = EconemyTemplateManager::Instance().GetWingModelInfo(Info().ModelId);
    return row ? *row : WingModelInfo();
}

WingPtr WingList::Find(int32_t modelId) const {
    const auto found = std::ranges::find(List, modelId, &WingData::ModelId);
    // Ids below 1 are not found, so entries whose key is not a number, read as 0, are not taken
    // for one another.
    return modelId >= 1 && found != List.end() ? *found : nullptr;
}

int32_t WingList::GetWingNum(int32_t modelId) const {
    if (const WingPtr wing = Find(modelId)) return wing->IsOwned() ? 1 : 0;
    Debug::LogError("getWingNum not find wingData modelId={0}", modelId);
    return 0;
}

CombatAttributes WingList::GetAllAttrValue() const {
    using enum CharacterConstants::eCombatAttribute;
    CombatAttributes sum;
    for (const auto attribute :
         {MaxHp, Speed, PhysicAttack, Critical, PhysicDefend, CriticalFactor, MagicAttack, Stun, MagicDefend}) {
        // Summed in 64 bits and clamped once at the end: two bonuses of 2,000,000,000 give
        // 2,147,483,647 instead of wrapping round.
        int64_t total = 0;
        for (const WingPtr& wing : List) {
            if (wing->IsOwned()) total += wing->Info().Attributes.Get(attribute);
        }
        sum.Set(attribute, ClampToInt32(total));
    }
    return sum;
}

WingPtr WingList::Parse(const Value& value, int32_t modelId) const {
    if (!value) return nullptr;
    WingPtr wing = Find(modelId);
    if (!wing) wing = std::make_shared<WingData>(WingData{.ModelId = modelId});
    // Each field falls back on its present value, so {"level": 3} leaves State and Exp alone.
    wing->ModelId = Dot::Integer("modelId", value, wing->ModelId);
    wing->Id = Dot::Integer("id", value, wing->Id);
    wing->Level = Dot::Integer("level", value, wing->Level);
    wing->State = Dot::Enum("state", value, wing->State);
    wing->Exp = Dot::Integer("exp", value, wing->Exp);
    return wing;
}

void WingList::OnUpdate(const Value& obj) {
    // Collected apart from List, because Parse still searches the old List for objects to reuse.
    std::vector<WingPtr> received;
    for (const auto& [key, value] : Dot::Object("", obj)) {
        if (WingPtr wing = Parse(value, ParseInt32(key).value_or(0))) received.push_back(wing);
    }
    List = std::move(received);
    // Needs the new List to see what is missing, and appends at the end, so sorting has to follow.
    AddMissingModels();
    std::ranges::sort(List, WingComparer());
    CheckCount();
}

void WingList::OnMerge(const Value& obj) {
    for (const auto& [key, value] : Dot::Object("", obj)) {
        const int32_t modelId = ParseInt32(key).value_or(0);
        const WingPtr known = Find(modelId);
        const WingPtr wing = Parse(value, modelId);
        // A null value removes the wing. If the model is unknown too, nothing matches and the list
        // stays as it is.
        if (!wing) std::erase(List, known);
        else if (!known) List.push_back(wing);
    }
    CheckCount();
}

void WingList::AddMissingModels() {
    const auto& tables = EconemyTemplateManager::Instance();
    for (const auto& model : tables.GetWingModels().FindAll([](const auto&) { return true; })) {
        if (Find(model->Id)) continue;
        // The placeholder takes its Id from the model's level 1 row and keeps the default state,
        // NotGot.
        const auto first = tables.GetWings().FindFirst(
            [&](const WingInfo& row) { return row.ModelId == model->Id && row.WingLevel == 1; });
        if (first) List.push_back(std::make_shared<WingData>(WingData{.Id = first->WingId, .ModelId = model->Id}));
        else Debug::LogError("cannot find wingInfo level=1 modelId={0}", model->Id);
    }
}

void WingList::CheckCount() const {
    // Another count is just logged; the list is used all the same.
    constexpr size_t kModels = 5;
    if (List.size() != kModels) Debug::LogWarning("wing list.count = {0}", List.size());
}

}  // namespace game
