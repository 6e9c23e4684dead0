/*
 * Shows a gem's tooltip with the controls that fit where the gem is, and the gem lines of an
 * equipment tooltip. A gem's type is a short text that FindKind maps to a name and an attribute,
 * and both displays use that table. The stored target decides between bag, combining and socket.
 * The click handlers then raise an event or send the player to the combining page.
 */
#include "features/equipment/tooltips/UIGemToolTipController.h"

#include "content/texts/Localizer.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/text/Format.h"
#include "engine/base/text/Text.h"
#include "engine/scene/SetShown.h"
#include "features/equipment/gems/NewUISocketController.h"
#include "features/equipment/gems/UICombineController.h"
#include "features/tooltips/UITooltipManager.h"
#include "gamedata/templates/economy/EconemyTemplateManager.h"
#include "playerdata/widgets/DataLookup.h"
#include "shell/events/EventManager.h"
#include "ui/framework/stack/UIController.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIGemToolTipController, m_GameItem, m_AttributeLabel, m_GemDesc, whileInBag, whileChosen,
                 whileSocketed, OnLoadClick, GoToCombineView)
DESCRIBE_MEMBERS(EquipTooltipViewGemItem, m_GemIndex, m_InventoryPath, m_Gem, m_AttriName, m_AttriValue)
DESCRIBE_MEMBERS(GemButtonSetting, UninstallButton, UpdateButton)

namespace {

struct GemKind {
    std::string_view kind;
    const char* nameId;
    CharacterConstants::eCombatAttribute attribute;
};

using enum CharacterConstants::eCombatAttribute;
// Type 2, for example, is named by ID_PATK and reads PhysicAttack, so a gem giving 120 shows that
// name followed by +120.
constexpr GemKind kKinds[] = {{"1", "ID_MaxHP", MaxHp},
                              {"2", "ID_PATK", PhysicAttack},
                              {"3", "ID_PDEF", PhysicDefend},
                              {"4", "ID_MATK", MagicAttack},
                              {"5", "ID_MDEF", MagicDefend}};

// Returns a pointer into the table, or null for an unknown type; the callers pick their own
// fallback.
const GemKind* FindKind(const std::string& kind) {
    const auto found = std::ranges::find(kKinds, kind, &GemKind::kind);
    return found == std::end(kKinds) ? nullptr : found;
}

}  // namespace

std::string UIGemToolTipController::GetAttributeTypeName(const std::string& kind) {
    const GemKind* found = FindKind(kind);
    return Localizer::GetString(found ? found->nameId : "ID_MaxHP");
}

CharacterConstants::eCombatAttribute UIGemToolTipController::GetAttributeEnum(const std::string& kind) {
    const GemKind* found = FindKind(kind);
    return found ? found->attribute : MaxHp;
}

void UIGemToolTipController::OnEnabled() {
    const auto target = DataLookup::GetLookupData<std::string>(UITooltipManager::kTarget);
    // The target is either a path into the inventory or the economy id itself. Only a path can
    // show one of the three groups below, as each of them requires it.
    const bool isPath = target.find("inventory") != std::string::npos;
    const std::string id = isPath ? DataLookup::GetLookupData<std::string>(target + ".economy_id") : target;
    const bool isInBag = isPath && DataLookup::GetLookupData<std::string>(target + ".location") == "bag_items";
    const bool isCombining = bool(UICombineController::instance());
    // At most one of the three is shown. They are set before the check for an empty id, so none
    // stays from the previous target.
    SetShown(whileInBag, isInBag);
    SetShown(whileChosen, isPath && !isInBag && isCombining);
    SetShown(whileSocketed, isPath && !isInBag && !isCombining);
    if (id.empty()) return;

    if (m_GameItem) m_GameItem->UpdateUI(id, UIGameItem::TYPE_GAMINVENTORY);
    const auto gem = EconemyTemplateManager::Instance().GetGem(id);
    if (!gem) return;
    if (m_AttributeLabel)
        m_AttributeLabel->SetText(
            Format("{0}+{1}", GetAttributeTypeName(gem->Type), gem->Attributes.Get(GetAttributeEnum(gem->Type))));
    if (m_GemDesc) m_GemDesc->SetText(gem->Desc);
}

void UIGemToolTipController::Close() const {
    if (auto* screen = GetSceneObject().GetInParents<UIController>()) screen->Close();
}

void UIGemToolTipController::OnLoadClick() {
    // The qualified name is needed because this method hides the event type of the same name.
    EventManager::Raise(game::OnLoadClick{.m_LoadType = eLoadType::Load});
    Close();
}

void UIGemToolTipController::GoToCombineView() {
    const Ref page = NewUISocketController::instance();
    // Without a page or a current gem, nothing happens and the tooltip stays open.
    if (!page || !page->m_CurGem) return;
    Close();
    page->GoToCombineView(*page->m_CurGem);
}

std::string EquipTooltipViewGemItem::GetGemPath() const {
    return Replace(m_InventoryPath, "0", ToText(m_GemIndex));
}

int32_t EquipTooltipViewGemItem::GetGemAttr(const GemItemTemplate& gem) {
    if (const GemKind* kind = FindKind(gem.Type)) return gem.Attributes.Get(kind->attribute);
    Debug::LogError("get Gem attribute fail type = {0}", gem.Type);
    return 0;
}

void EquipTooltipViewGemItem::ShowGem() {
    const auto inventoryId = DataLookup::GetLookupData<std::string>(GetGemPath());
    // The socket holds an inventory id, which leads to the economy id in a second lookup.
    const auto id = DataLookup::GetLookupData<std::string>("inventory." + inventoryId + ".economy_id");
    const auto gem = id.empty() ? nullptr : EconemyTemplateManager::Instance().GetGem(id);
    GetSceneObject().SetActive(!id.empty());
    if (id.empty()) return;
    m_Gem->SetItemData({UIGameItem::TYPE_GAMINVENTORY, id, 1});
    // An id without a template still shows its item, with both texts empty. An unknown type has no
    // name, and GetGemAttr logs it and gives 0.
    const GemKind* kind = gem ? FindKind(gem->Type) : nullptr;
    m_AttriName->SetText(kind ? Localizer::GetString(kind->nameId) : "");
    m_AttriValue->SetText(gem ? ToText(GetGemAttr(*gem)) : "");
}

void GemButtonSetting::OnLookupUpdate(const std::string& dataID, const Value& value) {
    Super::OnLookupUpdate(dataID, value);
    // Unless the base class finds its values equal, the buttons are left as they are.
    if (!GetIsEqual()) return;
    for (const auto& button : {UninstallButton, UpdateButton}) SetShown(button, !UICombineController::instance());
}

}  // namespace game
