/*
 * Keeps a gallery that grows on disk: each call saves the picture, redraws the contact sheet it
 * belongs to and adds lines to the text lists beside it. Nothing stays in memory between calls.
 * The number of lines in index.txt tells how many pictures came before, and the sheet and the
 * place on it follow from that, so the count is read first and the picture's own line is added
 * after the sheet is drawn.
 */
#include "ui/testing/Gallery.h"

#include "content/texts/Localizer.h"
#include "engine/base/system/Files.h"
#include "engine/base/text/Format.h"
#include "engine/layout/LayoutBuilder.h"
#include "engine/stage/looks/Texture.h"
#include "engine/window/Screen.h"
#include "gamedata/templates/tables/ClientDataUtil.h"
#include "service/Hub.h"
#include "shell/boot/StateStep.h"
#include "ui/framework/stack/StackableScreen.h"
#include "ui/testing/LookCheck.h"

#include <algorithm>
#include <cstdlib>
#include <set>

namespace game {

namespace {

namespace fs = std::filesystem;

// Only the presence of the variable counts; the language comes from the hub's configuration.
// GameTest loads English before it runs the steps of this state, so this load comes second.
const StateStep language(eGameState::Start, "GALLERY_LANGUAGE", [](const QZ::Action<bool>& done) {
    if (std::getenv("GALLERY_LANGUAGE")) {
        QZ::Localizer::LoadAllFromResources(QZ::Lumox::Hub::Instance().Config().Locale, true);
        ClientDataUtil::OnSwitchLanguage();
    }
    done(true);
});

constexpr int kPicturesOnASheet = 12;
constexpr int kColumns = 6;
constexpr int kCellWidth = 360, kCellHeight = 640, kGap = 8;

void Append(const fs::path& file, const std::string& lines) {
    WriteFile(file, ReadFile(file).value_or("") + lines);
}

/// The sheet grows with its pictures, which go from the top left on.
void AddToSheet(const fs::path& file, const Texture& picture, int index) {
    Texture old;
    old.Decode(ReadFile(file).value_or(""));
    Texture sheet(std::min(index + 1, kColumns) * (kCellWidth + kGap), (index / kColumns + 1) * (kCellHeight + kGap));
    sheet.Fill(Colour::white);
    for (int y = 0; y < old.GetHeight(); ++y) {
        const auto row = old.GetPixels().subspan(y * old.GetWidth(), old.GetWidth());
        // Pixel rows count from the bottom, so old rows are aligned with the upper edge. At index
        // 6 the sheet grows from 648 to 1296 rows: old row 0 moves to row 648, and the lower half
        // is free for the new picture.
        std::ranges::copy(row, &sheet.EditPixels()[(y + sheet.GetHeight() - old.GetHeight()) * sheet.GetWidth()]);
    }
    const int left = index % kColumns * (kCellWidth + kGap) + kGap / 2;
    for (int y = 0; y < kCellHeight; ++y) {
        for (int x = 0; x < kCellWidth; ++x) {
            const Colour colour = picture.Sample((float(x) + 0.5f) / kCellWidth, (float(y) + 0.5f) / kCellHeight);
            sheet.SetPixel(left + x, kGap / 2 + y, {colour.r, colour.g, colour.b, 1});
        }
    }
    WriteFile(file, sheet.EncodePng());
}

// Stops at the children of a kLeftOut object, so what lies deeper inside them isn't named.
void CollectLeftOut(const SceneObject& object, std::set<std::string>& names) {
    for (const SceneObject* child : object.GetChildren()) {
        if (object.GetName() == kLeftOut) names.insert(child->GetName());
        else CollectLeftOut(*child, names);
    }
}

std::string DescribeLeftOut(const SceneObject& view) {
    std::set<std::string> names;
    CollectLeftOut(view, names);
    std::string text;
    for (const std::string& name : names) text += " " + name;
    return text.empty() ? "" : "  (left out of its layout:" + text + ")";
}

void ListClasses(const fs::path& folder, const SceneObject& view) {
    std::string all, shown;
    for (const Class* type : Class::DerivedFrom(StackableScreen::StaticClass())) {
        if (type->create) all += std::string(type->name) + "\n";
    }
    for (const StackableScreen* screen : view.GetAllBelow<StackableScreen>()) {
        // Base classes are listed too, so a screen also counts as shown through a class derived
        // from it. Names repeat, since this list is only appended to, while classes.txt is written
        // anew.
        for (const Class* type = &screen->GetClass(); type; type = type->base) shown += std::string(type->name) + "\n";
    }
    WriteFile(folder / "classes.txt", all);
    Append(folder / "shown.txt", shown);
}

}  // namespace

void AddToGallery(const std::string& name, const SceneObject& view) {
    const char* variable = std::getenv("GALLERY");
    if (!variable || !*variable) return;
    const fs::path folder = variable;
    // With 25 lines the index is 25: the picture goes on sheet-3.png at place 1, which the list
    // calls #2.
    const int index = int(std::ranges::count(ReadFile(folder / "index.txt").value_or(""), '\n'));
    const std::string sheet = Format("sheet-{0}.png", index / kPicturesOnASheet + 1);
    const auto picture = TakeScreenshot();
    WriteFile(folder / (name + ".png"), picture->EncodePng());
    AddToSheet(folder / sheet, *picture, index % kPicturesOnASheet);
    Append(folder / "index.txt",
           Format("{0} #{1}: {2}.png{3}\n", sheet, index % kPicturesOnASheet + 1, name, DescribeLeftOut(view)));
    std::string doubts;
    for (const std::string& doubt : FindDoubtfulLooks(view)) doubts += name + ": " + doubt + "\n";
    Append(folder / "doubts.txt", doubts);
    ListClasses(folder, view);
}

}  // namespace game
