#pragma once

#include "core/Names.h"
#include "engine/base/Delegate.h"
#include "engine/scene/SceneObject.h"

#include <map>

namespace game {

struct GuideMap {
    DESCRIBE_RECORD(GuideMap)

    std::string guid_id;
    Ref<SceneObject> guid_obj;
};

/// Names the objects of a screen that are targets of the forced guide's steps, for those that no fixed path leads to.
class GuideController : public Component {
    DESCRIBE(GuideController, Component)
public:
    std::vector<GuideMap> m_GuideList;

    void Register() const;
    void UnRegister() const;
    /// Starts the current step at the end of the frame. False if its target isn't in this screen's list.
    bool Excute(const Delegate<void()>& onFinish);

    void OnCreated() override;
    void OnEnabled() override { Register(); }
    void OnDisabled() override { UnRegister(); }

private:
    Task ExcuteAtEndOfFrame(Delegate<void()> onFinish);

    std::map<std::string, Ref<SceneObject>> m_GuideMap;
};

}  // namespace game
