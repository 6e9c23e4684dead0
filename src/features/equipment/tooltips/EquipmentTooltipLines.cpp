/*
 * Fills the lines of an equipment tooltip with what refining, forging and gems add to a piece.
 * PieceGains points its children at the piece when its data changes, and they read their own
 * values from there. EquipmentToolTipGemShow also widens and shifts the tooltip, depending on
 * whether a socket has a gem.
 */
#include "features/equipment/tooltips/EquipmentTooltipLines.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "features/equipment/Blacksmith.h"
#include "features/equipment/tooltips/UIGemToolTipController.h"
#include "gamedata/templates/constants/GameColorValue.h"

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(EquipmentRefineAForgeStatsShow)
DESCRIBE_MEMBERS(EquipmentTipRefineAttributes, m_RefineNameLabel, m_RefineValueLabel, m_ForgeLabel, m_AttributeNamePath,
                 m_AttributeRefineValuePath, m_AttributeForgeValuePath, m_AttributeForgeColorPath, m_Index)
DESCRIBE_MEMBERS(EquipmentToolTipGemShow, m_Gems, m_Anchor, m_Left, m_Right, bgTex, toolTipController, FullScale,
                 offset)
DESCRIBE_MEMBERS(PieceGains, refined, lines, sockets, gems)

void EquipmentRefineAForgeStatsShow::SeedLabel() {
    // Updates the colour and the visibility.
    Super::SeedLabel();
    // With a percentage of 30 and a value of 250, this is 250 * 30 / 100 = 75.
    const std::string number = ToText(CalcValue());
    // Without a usable template the number stands alone. Otherwise each placeholder receives the
    // same number, whatever its name.
    const bool isBare = TextTemplate.empty() || (HideTemplateWhenNull && GetDefaultLookupData<std::string>().empty());
    SetLabelText(isBare ? number : FillTemplate(TextTemplate, [&](const std::string&) { return number; }));
}

std::string EquipmentTipRefineAttributes::GetAttributeTypeName(const std::string& key) {
    // A key other than these three, even an unknown one, gets the name for speed.
    const bool isKnown = key == "critical" || key == "critical_hit" || key == "stun";
    return Localizer::GetString(isKnown ? "ID_" + key : "ID_speed");
}

Colour EquipmentTipRefineAttributes::ToColor(int32_t level) {
    if (level == 2) return GameColorValue::Read("8af732");
    if (level == 3) return GameColorValue::Blue_Color;
    if (level == 4) return GameColorValue::Violet_Color;
    if (level >= 5 && level <= 7) return GameColorValue::Read("efd145");
    return Colour::white;
}

void EquipmentTipRefineAttributes::OnLookupUpdate(const std::string&, const Value&) {
    const auto read = [this](const std::string& path, const char* list, const char* key) {
        return GetLookupData<Value>(path.empty() ? Format("{0}.{1}[{2}].{3}", DefaultDataID(), list, m_Index, key)
                                                 : path);
    };
    const int64_t refined = Dot::Integer("", read(m_AttributeRefineValuePath, "refine.currentLevel", "value"), 0);
    // The bonus is a percentage of the refined value, rounded towards zero: 250 refined at 15
    // percent gives 3750 / 100 = 37.
    const int64_t forged =
        refined * Dot::Integer("", read(m_AttributeForgeValuePath, "forge.currentStats", "value"), 0) / 100;
    m_RefineNameLabel->SetText(GetAttributeTypeName(read(m_AttributeNamePath, "refine.currentLevel", "name").ToText()));
    m_RefineValueLabel->SetText(Format("+{0}", refined));
    m_ForgeLabel->SetText(Localizer::Format("ID_EQUIP_TIPS_FORGE", forged));
    // A missing colour counts as level 1, which is white.
    m_ForgeLabel->SetColour(
        ToColor(Dot::Integer("", read(m_AttributeForgeColorPath, "forge.currentStats", "color"), 1)));
}

bool EquipmentToolTipGemShow::HasSocketInPos(const std::string& dataID, int Index) {
    return bool(GetLookupData<Value>(Format("{0}[{1}].gem_id", dataID, Index)));
}

bool EquipmentToolTipGemShow::HasSocket(const std::string& dataID) {
    for (int i = 0; i < Blacksmith::kSockets; ++i) {
        if (HasSocketInPos(dataID, i)) return true;
    }
    return false;
}

void EquipmentToolTipGemShow::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Show(!dataID.empty() && value && HasSocket(dataID));
}

void EquipmentToolTipGemShow::Show(bool state) {
    m_Gems->SetActive(state);
    if (m_Anchor) m_Anchor->SetLocalPosition((state ? m_Right : m_Left)->GetLocalPosition());
    if (bgTex) bgTex->SetLocalScale({state ? FullScale : 1, 1, 1});
    if (!toolTipController) return;
    // Remembered once, so that repeated calls don't add up. From x = 100 with an offset of 600,
    // showing gives -500 each time and hiding gives 100 again.
    if (!narrowPosition) narrowPosition = toolTipController->GetLocalPosition();
    toolTipController->SetLocalPosition(*narrowPosition - Vec3(state ? offset : 0, 0, 0));
}

void PieceGains::OnLookupUpdate(const std::string&, const Value&) {
    // The braces make the children use the value at this path, which is the piece's own path,
    // rather than the path itself.
    const std::string piece = "{" + DefaultDataID() + "}";
    refined->SetDefaultDataID(piece + ".refine");
    for (const auto& line : lines) line->SetDefaultDataID(piece);
    sockets->SetDefaultDataID(piece + ".slot");
    for (const auto& gem : gems) {
        // ShowGem reads this path, so it must be set first.
        gem->m_InventoryPath = piece + ".slot[0].gem_id";
        gem->ShowGem();
    }
}

}  // namespace game
