#pragma once

#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "ui/common/util/ScreenPlacement.h"

namespace game {

ENUM(eDamageTextType, Attack, Crit, Block, Heal, Miss, Poisoning, Bleeding, Fire, Absorb)
/// Fire over metal, metal over wood, wood over earth, earth over water, water over fire.
ENUM(eRestrictionType, None, HuoKeJin, JinKeMu, MuKeTu, TuKeShui, ShuiKeHuo)

struct DamageTextColor {
    DESCRIBE_RECORD(DamageTextColor)
    eDamageTextType textType = eDamageTextType::Attack;
    Colour topColor = Colour::white;
    Colour bottomColor = Colour::white;
    Colour outlineColor = Colour::black;
    /// Without "DamageIcon_" before it.
    std::string icon;
    /// A text's id.
    std::string tip;
    std::string tipSprite;
    int fontSize = 40;

    void ApplyTo(Label& label) const;
};

struct DamageRestriction {
    DESCRIBE_RECORD(DamageRestriction)
    eRestrictionType restrictionType = eRestrictionType::None;
    std::string spriteName;
    /// A text's id.
    std::string text;
    Colour topColor = Colour::white;
    Colour bottomColor = Colour::white;
    Colour outlineColor = Colour::black;
};

/// A number that rises from a fighter.
class CombatDamagesHUD : public Component {
    DESCRIBE(CombatDamagesHUD, Component)
public:
    static constexpr float SHOW_DURATION = 1.5f;

    Ref<Label> DamagesLabel;
    Ref<Label> TipLabel;
    Ref<Sprite> TipSprite;
    Ref<Sprite> DamageSprite;
    /// The tweens that move them are on or below their common parent.
    std::vector<Ref<Widget>> DamageMotions;
    Ref<Label> RestrictionLabel;
    Ref<Sprite> RestrictionSprite;
    ScreenPlacement::Margins ClampRectMargin;
    std::vector<DamageTextColor> DamageText;
    std::vector<DamageRestriction> Restriction;
    eRestrictionType RestrictionType = eRestrictionType::None;

    /// The object that the number belongs to, and the position in that object's space. Null while the widget is idle.
    Ref<SceneObject> target;
    Vec3 offset{0};
    /// Follows the target from now until the next show.
    bool trackTarget = false;

    /// The amount is shown without its sign.
    void ShowDamage(int32_t numDamages, SceneObject& spawn_point, const Vec3& where, eDamageTextType text_type,
                    const Delegate<void()>& onComplete);
    void ShowMiss(SceneObject& spawn_point, const Vec3& where, const Delegate<void()>& onComplete);
    void OnShowComplete();

    void OnCreated() override;
    void OnFrame() override;

private:
    Task Show(float seconds);
    void SetFontColor(eDamageTextType text_type);
    void SetRestriction(eRestrictionType type);
    void ShowMotions(bool shown);
    std::optional<Vec3> GetPlace() const;

    Delegate<void()> onShowComplete;
};

/// The total damage of a skill, beside the health panel of the side that took it.
class CombatDamagesUIHUD : public Component {
    DESCRIBE(CombatDamagesUIHUD, Component)
public:
    Ref<Label> DamagesLabel;
    Ref<Widget> DamageMotion;
    ScreenPlacement::Margins ClampRectMargin;
    /// Only the first style is used.
    std::vector<DamageTextColor> DamageText;

    void ShowDamage(int32_t numDamages, SceneObject& spawn_point, const Delegate<void()>& onComplete);

private:
    Task Show(Vec3 worldPosition, Delegate<void()> onComplete);
};

}  // namespace game
