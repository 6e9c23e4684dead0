#pragma once

#include "engine/scene/Component.h"
#include "gamedata/templates/heroes/CharacterConstants.h"
#include "gamedata/templates/heroes/CharacterTemplates.h"

#include <memory>
#include <vector>

namespace engine {
class Grid;
class Sprite;
class TextWidget;
}  // namespace engine

namespace game {

class DynamicUISprite;

/// A hero's head in a quality frame, with a level and stars if the template has them.
class HeroPortraitController : public Component {
    DESCRIBE(HeroPortraitController, Component)
public:
    Ref<DynamicUISprite> iconSprite;
    Ref<Sprite> qualityBorderSprite;
    /// Optional; its parent is shown and hidden with the level.
    Ref<TextWidget> levelLabel;
    /// For the screen to switch.
    Ref<SceneObject> selected;
    std::vector<Ref<SceneObject>> stars;
    Ref<Grid> starsGrid;

    /// The hero id; 0 when empty.
    int64_t Id() const { return id; }
    void SetId(int64_t value) { id = value; }
    void SetHeadIcon(const std::string& headIcon);
    /// 1 to 6; any other has no frame.
    void SetQuality(int32_t nQuality);
    /// Shows an owned hero. Both fills clear the frame: call SetQuality afterwards for one.
    void Fill(int64_t heroId);
    void FillByData(int32_t level, int32_t tempLateId, int32_t star);
    void Clean();

    /// The hero's table in the player's data; none, with an error, when it is missing.
    static Value GetHeroStats(int64_t heroId);
    Value GetHeroStats() const { return GetHeroStats(id); }
    // Null when there is none.
    static std::shared_ptr<const HeroInfoTemplate> GetCharacterInfo(int32_t characterId);
    static std::shared_ptr<const HeroInfoTemplate> GetCharacterInfo(const HeroStatTemplate& tpl);
    std::shared_ptr<const HeroInfoTemplate> GetCharacterInfo() const;
    // Sprite names.
    static std::string CharacterLogo(const HeroInfoTemplate& info);
    static std::string CharacterLogo(const HeroStatTemplate& tpl);
    static std::string QulityLogo(const HeroStatTemplate&) { return ""; }
    /// Unlike BuddyAttributesManager's, it shows fire for a hero without a race.
    static std::string AttributeLogo(CharacterConstants::eRaceAttribute race);

private:
    void ShowLevel(const std::string& text);
    void ShowStars(int32_t count);

    int64_t id = 0;
};

/// Switches between a hero's equipment and attributes.
class HeroStatsDialog : public Component {
    DESCRIBE(HeroStatsDialog, Component)
public:
    Ref<SceneObject> m_inv_container;
    Ref<SceneObject> m_stats_container;

    void OnInvClick() { ShowPage(true); }
    void OnStatsClick() { ShowPage(false); }

private:
    void ShowPage(bool isInventory);
};

}  // namespace game
