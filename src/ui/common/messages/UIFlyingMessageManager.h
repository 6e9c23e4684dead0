#pragma once

#include "core/Names.h"
#include "core/runtime/Action.h"
#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace game {

/// Base of the animated notices that play over the HUD and hide themselves.
class UIFlyingMessageComponent : public Component {
    DESCRIBE(UIFlyingMessageComponent, Component)
public:
    /// The callback runs when the play has ended.
    void Play(const Value& data, const QZ::Action<>& callback);
    virtual void RealPlay(const Value& /*data*/) { PlayEnd(); }
    virtual void PlayEnd();

private:
    QZ::Action<> m_CallBack;
};

struct FlyingMessageTemplate {
    DESCRIBE_RECORD(FlyingMessageTemplate)
    std::string name;
    /// Carries the UIFlyingMessageComponent.
    Ref<SceneObject> tooltipObject;
};

/// Plays the notices of its template by their names.
class UIFlyingMessageManager : public Component {
    DESCRIBE(UIFlyingMessageManager, Component)
public:
    std::vector<FlyingMessageTemplate> TemplateLibrary;

    /// Null when there is none.
    static UIFlyingMessageManager* Instance();
    /// False when no notice has that name.
    bool Play(const Value& data, const std::string& type, const QZ::Action<>& callback = {});

    void OnCreated() override;
};

}  // namespace game
