#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

#include <string>

namespace engine {
class Button;
class Label;
class Sprite;
}  // namespace engine

namespace game {

/// A chapter's entry on the world map, and the rules for which chapters are open.
class ChapterItemTemplate : public Component {
    DESCRIBE(ChapterItemTemplate, Component)
public:
    Ref<Button> MainBtn;
    Ref<Sprite> BgSprite;
    Ref<Label> NameLabel;
    Ref<Sprite> NameSprite;
    Ref<SceneObject> StarObj;
    Ref<Label> StarNumLabel;
    Ref<Label> CompletedLabel;

    void SetChapterData(const std::string& chapterId);
    void OnChapterClick();

    /// True if every main battle of the preceding chapter is won, or if no chapter precedes.
    static bool IsPreChapterComplete(const std::string& chapterId);
    /// True if the player may enter the chapter of this campaign.
    static bool GetChapterIsPassByCampaignId(const std::string& campaignId);

private:
    std::string curChapterId;
};

}  // namespace game
