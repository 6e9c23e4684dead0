#pragma once

#include "core/Names.h"
#include "engine/base/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"

#include <deque>
#include <set>
#include <string>

namespace engine {
class TextWidget;
}

namespace game {

class DynamicUISprite;

struct NormalActivityNoticeData {
    int32_t ActivityId = 0;
    std::string Icon;
    std::string Title;
    std::string Tip;
};

/// A banner that announces open activities, one after the other.
class NormalActivityNoticeController : public Component {
    DESCRIBE(NormalActivityNoticeController, Component)
public:
    Ref<TextWidget> Title;
    Ref<TextWidget> Tip;
    Ref<DynamicUISprite> Icon;

    /// Null if the banner doesn't exist.
    static NormalActivityNoticeController* Instance();
    /// The ids of the activities that the player has dismissed.
    static std::set<int32_t>& HaveCloseActivitys();

    void Open();
    void Close() { GetSceneObject().SetActive(false); }
    void Init();
    void UpdateUI(const NormalActivityNoticeData& data);
    void OnGotoBtnClick();
    void OnCloseBtnClick();

    void OnCreated() override;

private:
    void ShowFirst();

    /// The first element is shown.
    std::deque<NormalActivityNoticeData> ActivityList;
};

}  // namespace game
