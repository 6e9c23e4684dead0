/*
 * Follows bundle downloads and shows their joint progress in a bar. A start step connects Push and
 * Finish to the asset manager's download observer. Push queues a bundle, opens the bar and starts
 * an update that refreshes it; Finish marks bundles as done, and the last one empties the queue
 * and closes the bar. All of this shares one global Downloads object.
 */
#include "ui/common/widgets/DownloadingBar.h"

#include "content/bundles/BundleDownloads.h"
#include "content/bundles/BundleInfo.h"
#include "content/texts/Localizer.h"
#include "core/runtime/Coroutines.h"
#include "core/runtime/Debug.h"
#include "engine/base/Describe.h"
#include "engine/base/Global.h"
#include "engine/ui/controls/ProgressBar.h"
#include "engine/ui/events/EventTrigger.h"
#include "engine/ui/placement/TableLayout.h"
#include "engine/ui/widgets/Label.h"
#include "engine/window/Program.h"
#include "shell/boot/StateStep.h"
#include "shell/hierarchy/UIHierarchyHelper.h"

#include <algorithm>

namespace game {

using namespace QZ;

DESCRIBE_MEMBERS(UIDownloadingBar, layoutTable, bodyTable, titleLabel, contentLabel, progressBar)
DESCRIBE_MEMBERS(DisconnectUIController, OnConfirmClick)

namespace {

struct Download {
    std::string name;
    int64_t size = 0;
    bool finished = false;
};

// Finished downloads stay in the queue until all are done, so that the total size and the count
// shown to the player don't shrink on the way.
struct Downloads {
    std::vector<Download> queue;
    Ref<UIDownloadingBar> ui;
    TaskHandle handle;

    // The pointer leads into the vector, so it must not be used after another entry is added.
    Download* Find(const std::string& name) {
        const auto found = std::ranges::find(queue, name, &Download::name);
        return found == queue.end() ? nullptr : &*found;
    }
    float CalculateProgress() const;
    void OpenUI();
    void DisplayProgress();
};
Global<Downloads> downloads;

float Downloads::CalculateProgress() const {
    int64_t total = 0;
    std::vector<std::string> unfinished;
    for (const Download& download : queue) {
        total += download.size;
        if (!download.finished) unfinished.push_back(download.name);
    }
    // Only unfinished bundles are asked for. With sizes of 300 and 100, the first finished and 50
    // left of the second, the progress is (400 - 50) / 400 = 0.875. A total of 0 gives 0 instead
    // of a division by zero.
    const int64_t left = VQ::AssetManager::GetDownloadingSize(unfinished);
    return total > 0 ? static_cast<float>(total - left) / static_cast<float>(total) : 0;
}

void Downloads::OpenUI() {
    auto* helper = UIHierarchyHelper::Instance();
    // An existing bar is reused. Without a helper, or if the placed object lacks the component, ui
    // stays null and the next Push tries again.
    if (!ui && helper) {
        SceneObject* placed =
            helper->LoadAndPlace("UI/GlobalUI_Elements/UI_DownloadingBar", eUIType::NewPanel, ScreenSide::Center, true);
        if (placed) ui = placed->Get<UIDownloadingBar>();
    }
    if (ui) ui->Open();
}

void Downloads::DisplayProgress() {
    OpenUI();
    const auto finished = std::ranges::count(queue, true, &Download::finished);
    // The position of the current download: with one of three finished, it is 2 of 3.
    const size_t number = std::min<size_t>(finished + 1, queue.size());
    const std::string title = Localizer::GetString("ID_LUMOX_CONTENT_DOWNLOADING_TITLE");
    const std::string content = Localizer::Format("ID_LUMOX_CONTENT_DOWNLOADING_FORMAT", number, queue.size());
    // The former update is stopped first, so that only one writes to the bar. The new one keeps
    // these texts but calculates the progress each time it runs.
    Coroutines::ClearUpdate(handle);
    if (!ui) return;
    handle = Coroutines::SetUpdate(
        {ui.Get(), [this, title, content] { ui->DisplayProgress(title, content, CalculateProgress()); }});
}

/// The bundles that players wait for while the game runs.
const StateStep start(eGameState::Start, "download bar", [](const Action<bool>& done) {
    // Set once at the start; the step reports success at once, as there is nothing to wait for.
    VQ::AssetManager::GetDownloadObserver().Push = &DownloadingBar::Push;
    VQ::AssetManager::GetDownloadObserver().Finish = &DownloadingBar::Finish;
    done(true);
});

}  // namespace

void DownloadingBar::Push(const VQ::BundleInfo& bundle) {
    if (Download* known = downloads->Find(bundle.BundleName)) {
        Debug::Log("DownloadingBar.Push: {0} alread in the queue", bundle.BundleName);
        // A bundle that is downloaded again counts as unfinished in its old entry, so its size
        // isn't added twice.
        known->finished = false;
    } else {
        downloads->queue.push_back({bundle.BundleName, bundle.Size});
    }
    downloads->DisplayProgress();
}

void DownloadingBar::Finish(const std::string& name) {
    Download* download = downloads->Find(name);
    if (!download) return Debug::LogError("DownloadingBar.Finish: {0} not int the queue", name);
    // A repeated finish is only warned about; the check for the end still follows.
    if (std::exchange(download->finished, true)) Debug::LogWarning("DownloadingBar.Finish: {0} has finished", name);
    if (!std::ranges::all_of(downloads->queue, &Download::finished)) return;
    downloads->queue.clear();
    ClearProgress();
}

void DownloadingBar::ClearProgress() {
    // Stopped before ui is set to null, because the update uses ui without a check.
    Coroutines::ClearUpdate(downloads->handle);
    if (downloads->ui) downloads->ui->Close();
    // A closed bar destroys itself once it has left the stack, so it is forgotten here and the
    // next Push places a new one.
    downloads->ui = nullptr;
}

void UIDownloadingBar::DisplayProgress(const std::string& title, const std::string& content, float progress) {
    titleLabel->SetText(title);
    contentLabel->SetText(content);
    progressBar->SetValue(progress);
    // The labels and the progress bar are required, but both tables are optional.
    if (layoutTable) layoutTable->RepositionLater();
    if (bodyTable) bodyTable->RepositionLater();
}

void UIDownloadingBar::OnCreated() {
    // When the body has been laid out anew, the layout around it follows, since its content may
    // have changed size.
    if (bodyTable && layoutTable) bodyTable->onReposition.Add(layoutTable.Get(), &ChildLayout::RepositionLater);
}

Task UIDownloadingBar::OnAddToStack() {
    co_await Super::OnAddToStack();
    // A tap doesn't close the bar.
    if (mTrigger) mTrigger->onClick.Clear();
}

Task UIDownloadingBar::OnRemoveFromStack() {
    co_await Super::OnRemoveFromStack();
    // Destroyed only after the base has finished taking the bar off the stack.
    DestroySelf();
}

void DisconnectUIController::OnConfirmClick() {
    EndProgram();
}

}  // namespace game
