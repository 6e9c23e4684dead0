#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/labels/UILabelAdvancedDataLookup.h"

namespace game {

/// Shows a percentage of a value. Its data paths are the percentage and the value. No screen has it yet.
class EquipmentRefineAForgeStatsShow : public UILabelAdvancedDataLookup {
    DESCRIBE(EquipmentRefineAForgeStatsShow, UILabelAdvancedDataLookup)
public:
    int64_t CalcValue() const { return int64_t(GetBoundData<int32_t>(1)) * GetBoundData<int32_t>(0) / 100; }
    void SeedLabel() override;
};

/// Shows a refined attribute of a piece, and the bonus from forging.
class EquipmentTipRefineAttributes : public DataLookup {
    DESCRIBE(EquipmentTipRefineAttributes, DataLookup)
public:
    Ref<Label> m_RefineNameLabel, m_RefineValueLabel, m_ForgeLabel;
    /// If a path is empty, the data of line m_Index of the piece at the first data path is used.
    std::string m_AttributeNamePath, m_AttributeRefineValuePath, m_AttributeForgeValuePath, m_AttributeForgeColorPath;
    int m_Index = 0;

    static std::string GetAttributeTypeName(const std::string& key);
    static Colour ToColor(int32_t level);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Shows a tooltip's column of gems, and makes the tooltip wider, if any of the sockets at its data path has a gem.
class EquipmentToolTipGemShow : public DataLookup {
    DESCRIBE(EquipmentToolTipGemShow, DataLookup)
public:
    Ref<SceneObject> m_Gems;
    // Not needed if the tooltip has an automatic layout.
    Ref<SceneObject> m_Anchor, m_Left, m_Right, bgTex, toolTipController;
    float FullScale = 1.43f;
    float offset = 600;

    static bool HasSocket(const std::string& dataID);
    static bool HasSocketInPos(const std::string& dataID, int Index);
    void Show(bool state);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    std::optional<Vec3> narrowPosition;
};

class EquipTooltipViewGemItem;

/// What a piece in a tooltip has gained from refining, forging and gems. The value at its data path is the piece's
/// path.
class PieceGains : public DataLookup {
    DESCRIBE(PieceGains, DataLookup)
public:
    Ref<DataLookup> refined;
    std::vector<Ref<EquipmentTipRefineAttributes>> lines;
    Ref<EquipmentToolTipGemShow> sockets;
    std::vector<Ref<EquipTooltipViewGemItem>> gems;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

}  // namespace game
