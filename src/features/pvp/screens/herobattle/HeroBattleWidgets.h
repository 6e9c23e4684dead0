#pragma once

#include "engine/scene/Component.h"
#include "features/pvp/herobattle/HeroBattleData.h"
#include "ui/common/util/ZVUIUtil.h"

namespace engine {
class Label;
class ProgressBar;
class Sprite;
}  // namespace engine

namespace game {

class UIShowItem;
class ZVIconMaskHelper;

/// Shows this many entries, as copies of the list's first one. Their parent, a row or column, sets their positions.
template <class T>
void ShowCopies(std::vector<Ref<T>>& list, size_t count) {
    ZVUIUtil::SetNumTemplate(*list.at(0), list, int(count), 0);
}

/// The sprites and colours for a hero's grade and quality. A value without a mark doesn't change the sprite.
namespace HeroMarks {

std::string GetTypeSptName(eRoleAttr type);
void SetType(Sprite& sprite, eRoleAttr type);
void SetSSR(Sprite& sprite, int32_t grade);
void SetQuality(Sprite& ring, int32_t quality);

}  // namespace HeroMarks

/// One of a player's picks.
class HBUseHeroItem : public Component {
    DESCRIBE(HBUseHeroItem, Component)
public:
    Ref<SceneObject> choiceGO;
    Ref<SceneObject> noChoiceGO;
    /// The cost.
    Ref<Label> fyLabel;
    Ref<Sprite> typeSpt;
    Ref<Sprite> ssrSpt;
    Ref<Sprite> qualitySpt;
    Ref<ZVIconMaskHelper> iconHelp;

    void SetData(const HeroCell& cell);
};

/// A player's ban.
class HBForbidHeroItem : public Component {
    DESCRIBE(HBForbidHeroItem, Component)
public:
    Ref<Sprite> typeSpt;
    Ref<ZVIconMaskHelper> iconHelp;

    void SetData(const HeroCell& cell);
};

/// A hero who is free for a limited time. A tap shows the hero's model in the lobby.
class HBLimitFreeItem : public Component {
    DESCRIBE(HBLimitFreeItem, Component)
public:
    Ref<Sprite> typeSpt;
    Ref<Sprite> dynamicSpt;
    std::string modelName;

    /// Null is ignored.
    void SetData(const HeroCell& cell);
    void OnLimitFreeClick();
};

/// The reward for a number of wins.
class HBAwardItem : public Component {
    DESCRIBE(HBAwardItem, Component)
public:
    std::vector<Ref<UIShowItem>> listShowItem;
    Ref<Label> recordLabel;
};

/// The wins and losses of the player's run, in the lobby and after a battle.
class HeroBattleStanding : public Component {
    DESCRIBE(HeroBattleStanding, Component)
public:
    Ref<ProgressBar> victoryProgress;
    Ref<Label> victoryLabel;
    Ref<Label> starLabel;
    /// An icon for each attempt, and the mark on it for a lost one.
    std::vector<Ref<Sprite>> listTimesIconSpt;
    std::vector<Ref<Sprite>> listCloseSpt;

    void SetData(const HeroBattleMatchData& data);
};

/// Base of the panels that open inside a screen.
class HeroBattlePanel : public Component {
    DESCRIBE(HeroBattlePanel, Component)
public:
    void OnBackClick() { GetSceneObject().SetActive(false); }
};

/// The rules, in the lobby.
class ZVHeroBattleInfoView : public HeroBattlePanel {
    DESCRIBE(ZVHeroBattleInfoView, HeroBattlePanel)
};

/// The list of rewards, in the lobby.
class ZVHeroBattleAwardView : public HeroBattlePanel {
    DESCRIBE(ZVHeroBattleAwardView, HeroBattlePanel)
public:
    std::vector<Ref<HBAwardItem>> listAwardItem;

    void SetData(const std::vector<HeroBattleLevelReward>& rewards);
};

/// Describes a suit while the player holds its slot.
class ZVHeroBattleSuitInfoView : public HeroBattlePanel {
    DESCRIBE(ZVHeroBattleSuitInfoView, HeroBattlePanel)
public:
    /// Moved to the slot that the player holds.
    Ref<SceneObject> follow;
    Ref<Label> contentLabel;
    Ref<Sprite> suitSpt;

    void SetData(const std::string& spriteName, const std::string& text);
};

}  // namespace game
