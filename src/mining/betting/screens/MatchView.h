#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "mining/betting/BettingData.h"

#include <optional>
#include <string>

namespace game {

/// The colour tags of the betting screens.
namespace JQBallQuizConfig {

// A win, a draw and a loss.
inline constexpr char Sheng[] = "[42fe79]";
inline constexpr char Ping[] = "[fff348]";
inline constexpr char Fu[] = "[ff6699]";
// The states of a bet.
inline constexpr char Waitting[] = "[ffffff]";
inline constexpr char Checking[] = "[42fe79]";
inline constexpr char Fail[] = "[ff6699]";
inline constexpr char Success[] = "[42fe79]";

}  // namespace JQBallQuizConfig

/// The coloured name of a side.
std::string DescribeSide(eResultState side);

/// Shows the flags and names of two teams.
class MatchView : public Component {
    DESCRIBE(MatchView, Component)
public:
    Ref<Sprite> Nation_1Icon;
    Ref<Sprite> Nation_2Icon;
    Ref<Label> Nation_1Name;
    Ref<Label> Nation_2Name;
    // Either of these is shown between the teams.
    Ref<SceneObject> VsSprite;
    Ref<Label> MainScoreLabel;

    void Show(const MatchTeams& teams, const std::optional<std::string>& score = {});
};

}  // namespace game
