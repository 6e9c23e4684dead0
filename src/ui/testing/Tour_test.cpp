/*
 * Tries the checks of the screen tests on small sample views, compares the texts of the languages,
 * and registers tours for a few views. The samples form a chain: SampleMailBox hands numbers to
 * its SampleLetters, each SampleLetter fills itself from one number, and its Open leads to
 * SampleGift. The tours at the end only say how to reach a view; the Tour class runs each body
 * several times and does the checking. The sample views need the folder TESTDATA, which SampleTest
 * adds in its constructor and the tours add in their bodies.
 */
#include "ui/testing/Tour.h"

#include "content/texts/LocFile.h"
#include "engine/assets/TextAsset.h"
#include "engine/base/Describe.h"
#include "engine/ui/widgets/Label.h"
#include "engine/ui/widgets/Sprite.h"
#include "render/atlas/DynamicUISprite.h"
#include "shell/boot/PlainDialog.h"
#include "ui/common/dialogs/MessageDialog.h"
#include "ui/common/dialogs/UICustomDialogue.h"
#include "ui/framework/lists/DynamicGridScroll.h"

#include <regex>
#include <set>

namespace game {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

class SampleLetter : public DynamicCellController<int> {
    DESCRIBE(SampleLetter, DynamicCellController<int>)
public:
    Ref<DynamicUISprite> icon;
    Ref<Label> title;
    Ref<Label> sender;

    // Numbers count from 0 and titles from 1. Number 39 divides by 3 and gives "Mail_Gift" and
    // "Letter 40"; number 1 gives "Mail_Icon_1" and "Letter 2".
    void Fill(const int& number) override {
        icon->SetSpriteName(number % 3 == 0 ? "Mail_Gift" : "Mail_Icon_" + ToText(number));
        title->SetText(Format("Letter {0}", number + 1));
        sender->SetText("From the elder, yesterday");
    }
    void Clean() override {}
    void Open() { GlobalMenuManager::Instance()->Open("SampleGift"); }
};
DESCRIBE_MEMBERS(SampleLetter, icon, title, sender, Open)

class SampleLetters : public DynamicGridScroll<SampleLetter> {
    DESCRIBE(SampleLetters, DynamicGridScroll<SampleLetter>)
};
DESCRIBE_MEMBERS(SampleLetters)

class SampleMailBox : public UIController {
    DESCRIBE(SampleMailBox, UIController)
public:
    std::vector<Ref<SceneObject>> tabs;
    Ref<SampleLetters> letters;
    Ref<SceneObject> emptyHint;

    bool IsFullscreen() const override { return true; }
    // Fills the first tab before it waits for the base class, so the list has its letters while
    // the view is still being added.
    Task OnAddToStack() override {
        OnTab(0);
        co_await Super::OnAddToStack();
    }
    // Tab 0 has 40 letters, more than the first cells that FindControls keeps; any other index
    // gives 2.
    void OnTab(int index) { ShowLetters(index == 0 ? 40 : 2); }
    void OnDeleteClick() { ShowLetters(0); }
    void OnClaimAllClick() {
        MessageDialog::Show({.title = "Mail", .content = "All gifts are in your bag.", .ok = "OK", .cancel = "Back"});
    }

private:
    // Each number equals its index in the list, so 40 letters end with number 39. A count of 0
    // empties the list and shows the hint, which a later call with letters hides again.
    void ShowLetters(int count) {
        std::vector<int> numbers;
        for (int number = 0; number < count; ++number) numbers.push_back(number);
        letters->SetDataItems(numbers);
        emptyHint->SetActive(count == 0);
    }
};
DESCRIBE_MEMBERS(SampleMailBox, tabs, letters, emptyHint, OnTab, OnDeleteClick, OnClaimAllClick)

class SampleGift : public UIController {
    DESCRIBE(SampleGift, UIController)
public:
    std::vector<Ref<SceneObject>> items;

    bool ShowUIBlocker() const override { return true; }
    void OnCreated() override {
        int number = 1000;
        // The number is raised before it is used, so the first icon is "Goods_1001". Each item
        // needs a child "Icon" with a Sprite.
        for (const auto& item : items)
            item->FindPath("Icon")->Get<Sprite>()->SetSpriteName(Format("Goods_{0}", ++number));
    }
    void OnTake() { Close(); }
};
DESCRIBE_MEMBERS(SampleGift, items, OnTake)

class SampleTest : public GameTest {
protected:
    SampleTest() { AddAssetFolder(TESTDATA); }
};

TEST_F(SampleTest, AListOfALayoutFillsThePageAndScrollsToItsEnd) {
    const auto& box = Open<SampleMailBox>("SampleMailBox");
    user.Wait(0.2f);
    // 39 is the last index of the 40 letters in the first tab. The list must have moved there
    // before the paths below "letters/39" are looked up.
    box.letters->MoveTo(39);
    user.Wait(0.2f);
    EXPECT_EQ(TestUser::Find("letters/39").Get<Widget>()->GetWidth(), 672);
    user.WaitUntil(
        [] { return TestUser::Find("letters/39/icon").Get<DynamicUISprite>()->GetAtlasSprite() != nullptr; });
    user.Click("letters/39/Open");
    user.WaitUntil([] { return FindShownView("SampleGift") != nullptr; });
}

TEST_F(SampleTest, TheTourFindsWhatAPlayerMustNotSee) {
    const auto& screen = Open<UIController>("SampleFaults");
    user.Wait(0.2f);
    // The list must match in full and in order: three faults of texts, then two of controls. A
    // further fault in the sample view, or another order in FindFaults, breaks this test.
    EXPECT_THAT(FindFaults(screen.GetSceneObject()),
                ElementsAre(HasSubstr("name of a field"), HasSubstr("shows an id"), HasSubstr("shrunk"),
                            "Below lies under Above", "Away lies off the screen"));
}

/// The texts of a language by id. No feature may replace the text of another.
std::map<std::string, std::string> ReadTexts(const std::string& language) {
    std::map<std::string, std::string> texts;
    for (const TextAsset* file : LoadAssets<TextAsset>("Languages/" + language)) {
        for (const auto& [id, text] : QZ::LocFile().Read(file->text)) {
            // An id that is already known keeps its first text, and `first` refers to that one. So
            // a new id is compared with itself and passes, and a repeated id passes only with the
            // same text.
            const std::string& first = texts.emplace(id, text.ToText()).first->second;
            EXPECT_EQ(first, text.ToText()) << id << " in " << file->GetName();
        }
    }
    return texts;
}

/// The places that the game fills in, such as "{0}".
std::set<std::string> FindPlaces(const std::string& text) {
    // Finds "{0}", "{0:N2}" and "%%name%%", but not "{name}", because a digit must follow the
    // bracket.
    static const std::regex place(R"(\{\d[^}]*\}|%%\w+%%)");
    // As a set, the places may come in another order or more than once: "{1} of {0}" matches "{0}
    // of {1}".
    return {std::sregex_token_iterator(text.begin(), text.end(), place), {}};
}

TEST_F(ScreenTest, AllLanguagesHaveTheSameTexts) {
    // Here the game gives the number in two ways, and each language takes one.
    const std::set<std::string> hasChoice{"ID_CHAPTER_INDEX", "ID_STORE_DISCOUNT"};
    // English sets the measure: each of its ids must exist in the other languages with the same
    // places.
    const auto english = ReadTexts("en");
    for (const std::string language : {"zh-CN", "ms", "th-TH"}) {
        SCOPED_TRACE(language);
        const auto texts = ReadTexts(language);
        for (const auto& [id, text] : english) {
            const auto translation = texts.find(id);
            if (translation == texts.end()) ADD_FAILURE() << id << " is missing";
            else if (!hasChoice.contains(id)) EXPECT_EQ(FindPlaces(translation->second), FindPlaces(text)) << id;
        }
    }
}

}  // namespace

TOUR(KitSampler) {
    Open("KitSampler");
}
TOUR(SampleMailBox) {
    // The folder must be added before the view is opened from it.
    AddAssetFolder(TESTDATA), Open("SampleMailBox");
}
TOUR(SampleMailBox, Empty) {
    // Deleting empties the list, so this tour shows the hint that the first one doesn't.
    AddAssetFolder(TESTDATA), Open("SampleMailBox"), Press("OnDeleteClick");
}
TOUR(SampleGift) {
    // Takes the game's own way to the gift, through the button of the first letter.
    AddAssetFolder(TESTDATA), Open("SampleMailBox"), Press("letters/0/Open");
}
TOUR(MainPage) {
    Open("MainPage");
}
TOUR(MessageDialog) {
    // Show isn't followed by a wait here, because Visit and Return settle after the body.
    MessageDialog::Show(
        {.title = "Warning", .content = "Your bag is full. Sell something first?", .ok = "OK", .cancel = "Cancel"});
}
TOUR(UICustomDialogue) {
    stack.GetDialog().Confirm("Do you want to leave the game?", {});
}
// The second argument keeps the two tours of this view apart: this one is named
// "UICustomDialogue_Prompt".
TOUR(UICustomDialogue, Prompt) {
    stack.GetDialog().Prompt("What is your name?", {});
}
TOUR(PlainDialog) {
    // The body runs again on each return to the view, and a dialog that is still up must not be
    // shown twice.
    if (FindShownView("PlainDialog")) return;
    PlainDialog::Show({.title = "New version", .text = "Please update the game.", .accept = "Go", .decline = "Cancel"});
}
TOUR(LoadingLogic) {
    stack.ShowLoadingScreen({}, false, false, false);
}

}  // namespace game
