#pragma once

#include "playerdata/widgets/DataLookup.h"

namespace engine {
class Widget;
}

namespace game {

/// Shows the icon of the hero whose stat template id stands at its path.
class HeroIconDataLookup : public DataLookup {
    DESCRIBE(HeroIconDataLookup, DataLookup)
public:
    /// Joined to the icon's name with "_".
    std::string m_PostFix;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Only marks an object in templates.
class HeroAttributeDataLookup : public Component {
    DESCRIBE(HeroAttributeDataLookup, Component)
};

/// Shows those objects whose text equals the value at its path, and hides the others.
class BuddySelectDataLookup : public DataLookup {
    DESCRIBE(BuddySelectDataLookup, DataLookup)
public:
    // Paired by index.
    std::vector<std::string> m_ValueList;
    std::vector<Ref<SceneObject>> m_EnableList;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;
};

/// Plays the tweens of some objects forward while the value at its path equals m_Value, and back otherwise.
class UIBuddyIconEffectPlayDataLookup : public DataLookup {
    DESCRIBE(UIBuddyIconEffectPlayDataLookup, DataLookup)
public:
    // How an icon grows when it is chosen.
    static constexpr int m_FormWidth = 182;
    static constexpr int m_ToWidth = 270;
    static constexpr int m_FromHeight = 182;
    static constexpr int m_ToHeight = 199;
    static constexpr float m_DurationTime = 0.14f;

    std::string m_Value;
    std::vector<Ref<SceneObject>> m_EffectObjectList;

    void PlayForward() { Play(true); }
    void PlayRevers() { Play(false); }
    /// Grows the sprite evenly from one size to the other or, without isChangeBig, shrinks it back.
    static Task PlayLinearSize(Ref<Widget> sprite, int fromWidth, int toWidth, int fromHeight, int toHeight,
                               float duration, bool isChangeBig);

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

private:
    void Play(bool forward);
};

}  // namespace game
