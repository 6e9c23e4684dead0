/*
 * Presents one partner with its name, stars, element and 3D model, and tells the opener when the
 * screen has gone. OnAddToStack fills in the texts and effects before the base class adds the
 * screen, and creates the model afterwards. OnRemoveFromStack switches the effects off and calls
 * onClose last, so code that waits for this callback continues only after the removal.
 */
#include "features/lottery/screens/UIBuddyShowContoller.h"

#include "content/texts/Localizer.h"
#include "core/json/Dot.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "gamedata/templates/heroes/CharacterTemplateManager.h"
#include "shell/audio/CorvaneAudio.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

#include <utility>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIBuddyShowContoller, m_LobbyTexture, m_InventoryViewBG, m_AttributeLogo, m_NameLabel, m_2StarFx,
                 m_3StarFx, m_LongFx, m_ConvertLabel, m_ConvertStr, m_ConvertRate, OnCancelButtonClick)

Task UIBuddyShowContoller::OnAddToStack() {
    const auto* given = mParam.As<UIBuddyShowParam>();
    // Copied, so the code after the co_await doesn't depend on mParam. Without a UIBuddyShowParam
    // the copy is empty, and neither a partner nor a model is shown.
    const UIBuddyShowParam param = given ? *given : UIBuddyShowParam();
    onClose = param.onClose;
    if (given) ShowPartner(param.buddyData);
    co_await Super::OnAddToStack();
    CorvaneAudio::PostEvent("UI/Box/Heropage", true, &GetSceneObject());
    if (param.buddyData.Contains("template_id")) CreateBuddyModel(Dot::String("template_id", param.buddyData, ""));
}

Task UIBuddyShowContoller::OnRemoveFromStack() {
    for (const auto& effect : {m_2StarFx, m_3StarFx, m_LongFx}) effect->SetActive(false);
    co_await Super::OnRemoveFromStack();
    // Empties the member before the call, so one opening can't trigger its callback twice.
    std::exchange(onClose, {})();
}

void UIBuddyShowContoller::ShowPartner(const Table& partner) {
    const int32_t stars = Dot::Integer("init_star", partner, 1);
    m_NameLabel->SetText(Dot::String("name", partner, ""));
    // One and two stars share an effect, and a missing "init_star" counts as one. Other values,
    // such as 4, show neither star effect.
    m_2StarFx->SetActive(stars == 1 || stars == 2);
    m_3StarFx->SetActive(stars == 3);
    m_LongFx->SetActive(true);
    const auto element = BuddyAttributesManager::GetAttributeTypeByCharacterId(Dot::String("template_id", partner, ""));
    m_AttributeLogo->SetSpriteName(BuddyAttributesManager::AttributeLogo(element));
    m_InventoryViewBG->SetColour(BuddyAttributesManager::AttributeColor(element));
    ShowConversion(partner);
}

void UIBuddyShowContoller::ShowConversion(const Table& partner) {
    if (!Dot::Bool("convert", partner, false))
        return m_ConvertLabel->SetText(Localizer::GetString("ID_LOTTERY_PARTNER"));
    const int32_t stars = Dot::Integer("init_star", partner, 1);
    // The rates start at one star: with rates of 5, 10 and 20, a partner with two stars reads
    // index 1 and gives 10. A count outside the list, such as 0 or 4 here, is logged and leaves
    // the label empty.
    if (stars >= 1 && stars <= std::ssize(m_ConvertRate))
        return m_ConvertLabel->SetText(
            Localizer::Format(m_ConvertStr, Dot::String("name", partner, ""), m_ConvertRate[stars - 1]));
    Debug::LogError("ConvertRate has not Rate for init_star={0} for buddy={1}", stars,
                    Dot::String("template_id", partner, ""));
    m_ConvertLabel->SetText("");
}

void UIBuddyShowContoller::CreateBuddyModel(const std::string& characterId) {
    const auto hero = CharacterTemplateManager::Instance().GetHeroInfo(characterId);
    // Hides the previous partner's model if there is no new one.
    m_LobbyTexture->GetSceneObject().SetActive(hero != nullptr);
    if (!hero) return Debug::LogError("No Character for id = {0}", characterId);
    if (!Lobby) Lobby = UI3DLobby::Create(*m_LobbyTexture);
    // The lobby is created once and reused for later partners. An unchanged model name isn't set
    // again.
    if (Lobby && Lobby->VariantName() != hero->model_name) Lobby->SetVariantName(hero->model_name);
}

}  // namespace game
