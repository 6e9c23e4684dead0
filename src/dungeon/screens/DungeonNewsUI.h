#pragma once

#include "dungeon/screens/DungeonWindowUI.h"
#include "dungeon/social/DynamicEvents.h"

namespace game {

/// Lists the news of the day, each piece in a UINewsTemplate.
class DungeonNewsUI : public DungeonWindowUI {
    DESCRIBE(DungeonNewsUI, DungeonWindowUI)
public:
    Ref<SceneObject> list;
    Ref<SceneObject> emptyHint;

    void OnStarted() override;

private:
    void OnNews(QZ::Lumox::eResponseCode code, const Value& news);

    QZ::Lumox::CorvaneMOTDAPI api;
};

}  // namespace game
