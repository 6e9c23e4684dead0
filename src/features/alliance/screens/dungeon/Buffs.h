#pragma once

#include "engine/layout/LayoutBox.h"
#include "engine/ui/widgets/Label.h"
#include "playerdata/widgets/DataLookup.h"
#include "render/atlas/DynamicUISprite.h"

namespace game {

/// A buff that the player can win in the alliance dungeon.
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

/// Shows the buffs whose ids are listed at its data path. In layouts, its name is AllianceBuffList.
class AllianceCopyBuffDataLookup : public DataLookup {
    DESCRIBE(AllianceCopyBuffDataLookup, DataLookup)
public:
    /// Shown if there are buffs.
    Ref<SceneObject> BG;
    /// As high as its rows, up to the fifth. From the sixth on, it scrolls.
    Ref<LayoutBox> View;
    /// Copied for each buff. The copies get the same parent.
    Ref<BuffItem> Template;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    std::vector<Ref<SceneObject>> items;
};

}  // namespace game
