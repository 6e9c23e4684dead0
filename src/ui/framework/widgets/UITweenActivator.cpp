/*
 * Collects the tweens of all groups once, at construction, and picks those of the current group at
 * each call. Play notes the ones it starts as active, and each that finishes is struck off until
 * none is left and onFinished is called. Tweens are held by Ref, so those destroyed meanwhile drop
 * out.
 */
#include "ui/framework/widgets/UITweenActivator.h"

#include "engine/ui/widgets/Widget.h"

#include <algorithm>

namespace game {

// Tweens added to the target later are not found.
UITweenActivator::UITweenActivator(const SceneObject& target, int group, bool includeChildren) : Group(group) {
    const auto all = includeChildren ? target.GetAllBelow<Tween>(Search::All) : target.GetAll<Tween>();
    tweeners.assign(all.begin(), all.end());
}

std::vector<Tween*> UITweenActivator::GetTweeners() const {
    std::vector<Tween*> found;
    for (auto& tween : tweeners) {
        if (tween && tween->group == Group) found.push_back(tween.Get());
    }
    return found;
}

bool UITweenActivator::IsRunning() const {
    // An entry whose tween was destroyed is empty and doesn't count, so it can't keep the group
    // running for ever.
    return std::ranges::any_of(activeTweeners, [](auto& tween) { return bool(tween); });
}

void UITweenActivator::Play(bool forward) {
    const std::vector<Tween*> played = GetTweeners();
    // The list is complete before the first tween starts, so one that finishes early can't pass
    // for the last.
    activeTweeners.assign(played.begin(), played.end());
    for (Tween* tween : played) {
        tween->onFinished.Add(this, &UITweenActivator::OnTweenFinished);
        // Each run starts from its own end, wherever the tween stood before.
        tween->SetFactor(forward ? 0 : 1);
        tween->Play(forward);
    }
}

void UITweenActivator::PlayForward() {
    Play(true);
    // An empty group would have no tween to report its end. PlayReverse has no such call and stays
    // silent then.
    if (!IsRunning()) onFinished();
}

void UITweenActivator::PlayReverse() {
    Play(false);
}

void UITweenActivator::OnTweenFinished() {
    std::erase(activeTweeners, Tween::Current());
    if (!IsRunning()) onFinished();
}

void UITweenActivator::ResetToBeginning() {
    // Stopped tweens won't report an end, so they are struck off here and onFinished isn't called.
    activeTweeners.clear();
    for (Tween* tween : GetTweeners()) {
        tween->ResetToBeginning();
        tween->SetEnabled(false);
    }
}

void UITweenActivator::SetDelayTime(float delayTime) {
    for (Tween* tween : GetTweeners()) tween->delay = delayTime;
}

std::vector<SceneObject*> UITweenActivator::GetAllObjects() const {
    std::vector<SceneObject*> objects;
    for (const Tween* tween : GetTweeners()) {
        SceneObject* object = &tween->GetSceneObject();
        // An object with several tweens is listed once, in the order of its first one.
        if (std::ranges::find(objects, object) == objects.end()) objects.push_back(object);
    }
    return objects;
}

void UITweenActivator::SetObjectsInvisible() const {
    for (const SceneObject* object : GetAllObjects()) {
        if (auto* widget = object->Get<Widget>()) widget->SetAlpha(0);
    }
}

}  // namespace game
