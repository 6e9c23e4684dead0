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

/// A chapter on the world map. Also has the rules for which chapters are open.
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

    /// True if all main battles of the previous chapter have been won, or if there is no previous chapter.
    static bool IsPreChapterComplete(const std::string& chapterId);
    /// True if the player can enter the chapter that contains this campaign.
    static bool GetChapterIsPassByCampaignId(const std::string& campaignId);

private:
    std::string curChapterId;
};

}  // namespace game
