#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/labels/UILabelAdvancedDataLookup.h"

namespace game {

/// Shows the value at its second path times the percentage at its first.
class EquipmentRefineAForgeStatsShow : public UILabelAdvancedDataLookup {
    DESCRIBE(EquipmentRefineAForgeStatsShow, UILabelAdvancedDataLookup)
public:
    int64_t CalcValue() const { return int64_t(GetBoundData<int32_t>(1)) * GetBoundData<int32_t>(0) / 100; }
    void SeedLabel() override;
};

/// A refined attribute of a piece, and what forging adds to it.
class EquipmentTipRefineAttributes : public DataLookup {
    DESCRIBE(EquipmentTipRefineAttributes, DataLookup)
public:
    Ref<Label> m_RefineNameLabel, m_RefineValueLabel, m_ForgeLabel;
    /// Paths that are left empty are those of line m_Index of the piece at the first bound path.
    std::string m_AttributeNamePath, m_AttributeRefineValuePath, m_AttributeForgeValuePath, m_AttributeForgeColorPath;
    int m_Index = 0;

    static std::string GetAttributeTypeName(const std::string& key);
    static Colour ToColor(int32_t level);
    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Widens a tooltip by a column of gems while the sockets at its path hold any.
class EquipmentToolTipGemShow : public DataLookup {
    DESCRIBE(EquipmentToolTipGemShow, DataLookup)
public:
    Ref<SceneObject> m_Gems;
    // A tooltip that lays itself out leaves these null.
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

}  // namespace game
