#pragma once

#include "core/Names.h"
#include "engine/scene/Component.h"

namespace engine {
class Tween;
}  // namespace engine

namespace game {

/// A banner whose parts appear one after the other whenever it is shown.
class ResultBanner : public Component {
    DESCRIBE(ResultBanner, Component)
public:
    std::vector<Ref<Tween>> FlagTweeners;
    /// The tweens on these objects and their children are played.
    Ref<SceneObject> WingLeftObject;
    Ref<SceneObject> WingRightObject;
    Ref<Tween> FontTweener;
    /// True when the last part has appeared.
    bool PlayOver = false;

    /// Hides all parts and starts the animation again.
    void PlayThis();

    void OnEnabled() override { PlayThis(); }
    void OnDisabled() override { PlayOver = false; }

protected:
    virtual Task Play() = 0;
    void HideSharedPieces();
    void ShowFlags();
    void ShowWings();
    static void Show(Tween& piece);
};

/// The banner after a victory. The times are delays in seconds before each part.
class BattleResultFXPlayAnimation : public ResultBanner {
    DESCRIBE(BattleResultFXPlayAnimation, ResultBanner)
public:
    Ref<Tween> CenterTweener;
    Ref<SceneObject> BGLight;
    float FlagTime = 0;
    float CenterTime = 0;
    float WingTime = 0;
    float FontTime = 0;

private:
    Task Play() override;
};

/// The banner after a defeat. The times are delays in seconds before each part.
class BattleResultFailFXPlayAnimation : public ResultBanner {
    DESCRIBE(BattleResultFailFXPlayAnimation, ResultBanner)
public:
    // The shield, the pennant and the arrow
    Ref<Tween> DunTweener;
    Ref<Tween> QiziTweener;
    Ref<Tween> JiantouTweener;
    float FlagIntervalTime = 0;
    float WingIntervalTime = 0;
    float DunIntervalTime = 0;
    float JiantouIntervalTime = 0;
    float QiziIntervalTime = 0;
    float FontIntervalTime = 0;

private:
    Task Play() override;
};

}  // namespace game
