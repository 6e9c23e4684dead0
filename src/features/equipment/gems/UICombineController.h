#pragma once

#include "engine/scene/SceneObject.h"
#include "features/equipment/gems/GemCombination.h"
#include "playerdata/widgets/DataLookup.h"
#include "playerdata/widgets/UIServerRequest.h"
#include "playerdata/widgets/lists/InventoryUIListDataLookup.h"
#include "service/Response.h"
#include "ui/framework/stack/UIController.h"

namespace game {

/// "NewCombine": uses up gems to improve the gem at GemCombination::kTarget.
class UICombineController : public UIController {
    DESCRIBE(UICombineController, UIController)
public:
    /// The gems' type must be the last condition in the filter of its first page.
    Ref<InventoryUIListDataLookup> m_CombineList;
    Ref<UIServerRequest> request;
    Ref<SceneObject> m_CombineSucessFx, successEffect;
    std::string m_CombineSuccessSound;

    static Ref<UICombineController>& instance();
    void OnFind() { GemCombination::FindSix(); }
    void OnCombineClick();
    void OnCombineResponse(const QZ::Lumox::Response& response);

    bool ShowUIBlocker() const override { return true; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    Task PlaySuccess();

    bool m_sucessFxState = false;
    Ref<SceneObject> fx_sucessinstance;
};

/// Shows one group of objects if any of its data paths has a value, otherwise another group.
class CombineButtonController : public DataLookup {
    DESCRIBE(CombineButtonController, DataLookup)
public:
    std::vector<Ref<SceneObject>> m_EnableList, m_DisableList;

    void OnLookupUpdate(const std::string& dataID, const Value& value) override;

protected:
    virtual bool IsOn(size_t pathsWithValue) const { return pathsWithValue > 0; }
};

/// Like CombineButtonController, but all data paths must have a value. No screen has it yet.
class UICombineBGStateDataLookup : public CombineButtonController {
    DESCRIBE(UICombineBGStateDataLookup, CombineButtonController)
protected:
    bool IsOn(size_t pathsWithValue) const override { return pathsWithValue == dataIDList.size(); }
};

}  // namespace game
