#pragma once

#include "ui/framework/stack/UIController.h"

#include <string>

namespace VQ {
struct BundleInfo;
}

namespace engine {
class Label;
class ProgressBar;
class TableLayout;
}  // namespace engine

namespace game {

/// Shows the player the bundles that are downloaded while the game runs, as long as there are any.
namespace DownloadingBar {

/// The download of a bundle has begun, or has ended in whatever way.
void Push(const VQ::BundleInfo& bundle);
void Finish(const std::string& name);
/// Hides the bar until the next bundle is downloaded.
void ClearProgress();

}  // namespace DownloadingBar

class UIDownloadingBar : public UIController {
    DESCRIBE(UIDownloadingBar, UIController)
public:
    Ref<TableLayout> layoutTable;
    Ref<TableLayout> bodyTable;
    Ref<Label> titleLabel;
    Ref<Label> contentLabel;
    Ref<ProgressBar> progressBar;

    void DisplayProgress(const std::string& title, const std::string& content, float progress);

    bool ShowUIBlocker() const override { return true; }
    bool EnstackOnCreate() const override { return true; }
    bool CanAutoBackstack() const override { return false; }
    Task OnAddToStack() override;
    Task OnRemoveFromStack() override;
    void OnCreated() override;
};

/// Tells the player that the connection is lost for good.
class DisconnectUIController : public Component {
    DESCRIBE(DisconnectUIController, Component)
public:
    void OnConfirmClick();
};

}  // namespace game
