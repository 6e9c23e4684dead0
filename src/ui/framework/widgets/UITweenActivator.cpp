#include "ui/framework/widgets/UITweenActivator.h"

#include "engine/ui/widgets/Widget.h"

#include <algorithm>

namespace game {

UITweenActivator::UITweenActivator(const SceneObject& target, int group, bool includeChildren) {
    const auto all = includeChildren ? target.GetAllBelow<Tween>(Search::All) : target.GetAll<Tween>();
    std::ranges::copy_if(all, std::back_inserter(tweeners), [&](const Tween* tween) { return tween->group == group; });
}

void UITweenActivator::Play(bool forward) {
    std::erase(tweeners, nullptr);
    activeTweeners = tweeners;
    for (auto& tween : tweeners) {
        tween->onFinished.Add(this, &UITweenActivator::OnTweenFinished);
        tween->SetFactor(forward ? 0 : 1);
        tween->Play(forward);
    }
}

void UITweenActivator::PlayForward() {
    Play(true);
    if (!IsRunning()) onFinished();
}

void UITweenActivator::PlayReverse() {
    Play(false);
}

void UITweenActivator::OnTweenFinished() {
    std::erase_if(activeTweeners, [](auto& tween) { return !tween || tween == Tween::Current(); });
    if (!IsRunning()) onFinished();
}

void UITweenActivator::ResetToBeginning() {
    activeTweeners.clear();
    for (auto& tween : tweeners) {
        tween->ResetToBeginning();
        tween->SetEnabled(false);
    }
}

void UITweenActivator::SetDelayTime(float delayTime) {
    for (auto& tween : tweeners) tween->delay = delayTime;
}

std::vector<SceneObject*> UITweenActivator::GetAllObjects() const {
    std::vector<SceneObject*> objects;
    for (auto& tween : tweeners) {
        SceneObject* object = &tween->GetSceneObject();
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
