/*
 * Requests the news when the screen starts and turns the entries of the answer into children of
 * the list.
 */
#include "dungeon/screens/DungeonNewsUI.h"

#include "dungeon/hud/news/UINewsTemplate.h"
#include "engine/base/Describe.h"
#include "ui/framework/screens/eResponseCodeUIExtensions.h"

namespace game {

DESCRIBE_MEMBERS(DungeonWindowUI)
DESCRIBE_MEMBERS(DungeonNewsUI, list, emptyHint)

void DungeonNewsUI::OnStarted() {
    emptyHint->SetActive(false);
    api.Json({this, &DungeonNewsUI::OnNews});
}

void DungeonNewsUI::OnNews(QZ::Lumox::eResponseCode code, const Value& news) {
    if (!eResponseCodeUIExtensions::CheckAndShowModal(code)) return;
    for (const auto& entry : QZ::Lumox::MOTDData(news).Entries) {
        if (auto* panel = UINewsTemplate::Create(entry, {})) panel->GetSceneObject().SetParent(list.Get(), false);
    }
    // Counts the list's children rather than the entries, so the hint also appears when no entry
    // yielded a panel; after a failed request it stays hidden.
    emptyHint->SetActive(list->GetChildren().empty());
}

}  // namespace game
