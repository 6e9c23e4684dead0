#pragma once

#include "engine/frame/Task.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/controls/TextInput.h"
#include "engine/ui/widgets/Label.h"
#include "mining/screens/MineScreen.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "service/Response.h"

#include <string>

namespace game {

/// Changes the player's name ("JQChangeNicknameUI").
class JQChangeNicknameController : public MineDialog {
    DESCRIBE(JQChangeNicknameController, MineDialog)
public:
    Ref<TextInput> InputLabel;
    Ref<Label> CostLabel;
    Ref<SceneObject> FreeGO;
    Ref<SceneObject> NoFree;
    /// The first parameter of this request is the name.
    Ref<UIServerRequest> request;

    void OnRandomNameBtnClick();
    void OnSureBtnClick();

    Task OnAddToStack() override;

private:
    void OnRequestResponse(QZ::Lumox::Response& response);

    std::string sentName;
};

}  // namespace game
