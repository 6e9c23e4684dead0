#include "dungeon/screens/DungeonNewsUI.h"

#include "dungeon/hud/UINewsTemplate.h"
#include "engine/base/Describe.h"

namespace game {

DESCRIBE_MEMBERS(DungeonWindowUI)
DESCRIBE_MEMBERS(DungeonNewsUI, list, emptyHint)

void DungeonNewsUI::OnStarted() {
    emptyHint->SetActive(false);
    api.Json({this, &DungeonNewsUI::OnNews});
}

void DungeonNewsUI::OnNews(QZ::Lumox::eResponseCode /*code*/, const Value& news) {
    for (const auto& entry : QZ::Lumox::MOTDData(news).Entries) {
        if (auto* panel = UINewsTemplate::Create(entry, {})) panel->GetSceneObject().SetParent(list.Get(), false);
    }
    emptyHint->SetActive(list->GetChildren().empty());
}

}  // namespace game
