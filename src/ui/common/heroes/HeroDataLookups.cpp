/*
 * Turns values in the player's data into what the screen shows: an icon name, a set of visible
 * objects, or tweens run one way or the other. Three lookups do this in OnLookupUpdate, each
 * reading its text through GetDefaultLookupData. PlayLinearSize stands apart: it is a coroutine
 * that takes all it needs as arguments and reads no data path.
 */
#include "ui/common/heroes/HeroDataLookups.h"

#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/frame/Clock.h"
#include "engine/ui/motion/Tween.h"
#include "engine/ui/widgets/Widget.h"
#include "playerdata/widgets/items/ShowSprite.h"
#include "ui/common/heroes/BuddyAttributesManager.h"

namespace game {

DESCRIBE_MEMBERS(HeroIconDataLookup, m_PostFix)
DESCRIBE_MEMBERS(HeroAttributeDataLookup)
DESCRIBE_MEMBERS(BuddySelectDataLookup, m_ValueList, m_EnableList)
DESCRIBE_MEMBERS(UIBuddyIconEffectPlayDataLookup, m_Value, m_EffectObjectList)

void HeroIconDataLookup::OnLookupUpdate(const std::string&, const Value& value) {
    if (!value) return;
    const std::string icon = BuddyAttributesManager::GetTemplateIcon(GetDefaultLookupData<std::string>());
    // A template without an icon must clear the sprite, so the postfix is left off an empty name;
    // otherwise the sprite would be asked for "_big".
    ShowSprite(GetSceneObject(), icon.empty() || m_PostFix.empty() ? icon : icon + "_" + m_PostFix);
}

void BuddySelectDataLookup::OnLookupUpdate(const std::string& dataID, const Value&) {
    if (dataID.empty()) return;
    // The loop below indexes both lists by the same i, so with unequal lengths nothing is switched
    // at all.
    if (m_ValueList.size() != m_EnableList.size()) return QZ::Debug::LogError("Value Count not Fill fow Enable Count");
    const auto selected = GetDefaultLookupData<std::string>();
    // A value listed twice shows both of its objects, and a value not listed hides them all.
    for (size_t i = 0; i < m_ValueList.size(); ++i) m_EnableList[i]->SetActive(m_ValueList[i] == selected);
}

void UIBuddyIconEffectPlayDataLookup::OnLookupUpdate(const std::string& dataID, const Value&) {
    if (!dataID.empty()) Play(GetDefaultLookupData<std::string>() == m_Value);
}

void UIBuddyIconEffectPlayDataLookup::Play(bool forward) {
    for (const auto& object : m_EffectObjectList) {
        for (Tween* tween : object->GetAll<Tween>()) tween->Play(forward);
    }
}

Task UIBuddyIconEffectPlayDataLookup::PlayLinearSize(Ref<Widget> sprite, int fromWidth, int toWidth, int fromHeight,
                                                     int toHeight, float duration, bool isChangeBig) {
    Vec2 start(fromWidth, fromHeight);
    Vec2 end(toWidth, toHeight);
    // Callers pass the sizes in the same order both ways: widths 182 and 270 run from 270 to 182
    // once swapped.
    if (!isChangeBig) std::swap(start, end);
    // The sprite is tested again after each wait, as it may go away between frames. A duration of
    // 0 skips the loop and sets the end size at once.
    for (float time = 0; sprite && time < duration; time += GetClock().delta) {
        const Vec2 size = Mix(start, end, time / duration);
        sprite->SetSize(int(size.x), int(size.y));
        co_await NextFrame();
    }
    // The loop ends short of the full size: with 0.14 seconds and frames of 0.05, its last step is
    // at 0.10, about 71% of the way.
    if (sprite) sprite->SetSize(int(end.x), int(end.y));
}

}  // namespace game
