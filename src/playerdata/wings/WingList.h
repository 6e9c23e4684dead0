#pragma once

#include "core/Names.h"
#include "engine/base/Enum.h"
#include "gamedata/templates/heroes/CombatAttributes.h"
#include "gamedata/templates/heroes/WingTemplates.h"
#include "playerdata/typed/INodeData.h"

#include <memory>
#include <vector>

namespace game {

ENUM(WingEquipState, NotGot = 0, Got, HaveEquip)

/// A wing that the player owns or can get. Functions that read the tables return an empty value or 0 if there is no
/// row.
struct WingData {
    /// The id of the table row for the current level.
    int32_t Id = 0;
    int32_t ModelId = 0;
    int32_t Level = 1;
    WingEquipState State = WingEquipState::NotGot;
    int32_t Exp = 0;

    bool IsOwned() const { return State == WingEquipState::Got || State == WingEquipState::HaveEquip; }
    WingInfo Info() const;
    std::string Name() const { return Model().Name; }
    std::string Icon() const { return Model().Icon; }
    std::string ModelName() const { return Model().Model; }
    bool IsTopLevel() const { return Info().NextLevelId == 0; }
    int32_t NeedExp() const { return Info().LevelUpNeedExp; }
    int32_t LevelUpNeedId() const { return Info().LevelUpNeedID; }
    int32_t LevelUpNeedNum() const { return Info().LevelUpNeedNum; }

private:
    WingModelInfo Model() const;
};
using WingPtr = std::shared_ptr<WingData>;

struct WingComparer {
    bool operator()(const WingPtr& a, const WingPtr& b) const { return a->ModelId < b->ModelId; }
};

/// One wing per model. Updates change the existing elements, so that other objects can keep pointers to them.
class WingList : public INodeData {
public:
    std::vector<WingPtr> List;

    WingPtr Find(int32_t modelId) const;
    /// 1 if the player owns the wing, otherwise 0.
    int32_t GetWingNum(int32_t modelId) const;
    /// The total bonus of all owned wings, whether or not they are worn.
    CombatAttributes GetAllAttrValue() const;

    void OnUpdate(const Value& obj) override;
    void OnMerge(const Value& obj) override;
    void CleanUp() override { List.clear(); }

private:
    WingPtr Parse(const Value& value, int32_t modelId) const;
    void AddMissingModels();
    void CheckCount() const;
};

}  // namespace game
