#pragma once

#include "engine/ui/Label.h"
#include "playerdata/widgets/DataLookup.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// A blessing that the player can win in the alliance dungeon.
class BuffItem : public Component {
    DESCRIBE(BuffItem, Component)
public:
    Ref<DynamicUISprite> Icon;
    /// Optional.
    Ref<Label> Desc;

    int32_t Id() const { return id; }
    void Fill(int32_t buffId);

private:
    int32_t id = 0;
};

/// Shows the list of buff ids at its path. Layouts use it as AllianceBuffList.
class AllianceCopyBuffDataLookup : public DataLookup {
    DESCRIBE(AllianceCopyBuffDataLookup, DataLookup)
public:
    /// Its copies are put beside it.
    Ref<BuffItem> Template;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    std::vector<Ref<SceneObject>> items;
};

}  // namespace game
