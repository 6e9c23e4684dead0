/*
 * Gathers the widgets of all panels into draw calls, sorted from the lowest to the topmost.
 * MakeDrawCalls goes through the panels and hands each a queue number to start from. AddDrawCalls
 * leaves out widgets that are clipped away or empty, and joins neighbours that look alike. The
 * calls point to panels, widgets and textures without owning them.
 */
#include "engine/ui/widgets/DrawCall.h"

#include "engine/ui/widgets/Panel.h"
#include "engine/ui/widgets/TextWidget.h"

#include <algorithm>

namespace engine {

namespace {

Rect GetWorldBox(const Rectangle& rectangle) {
    const Corners corners = rectangle.GetWorldCorners();
    Vec2 low = corners[0], high = corners[0];
    // All corners count, so a turned rectangle gets the upright box around it.
    for (const Vec3& corner : corners) {
        low = glm::min(low, Vec2(corner));
        high = glm::max(high, Vec2(corner));
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

Rect GetOverlap(const Rect& a, const Rect& b) {
    const Vec2 low = glm::max(a.Min(), b.Min());
    // Boxes that lie apart give a size of 0 and not a negative one.
    const Vec2 size = glm::max(glm::min(a.Max(), b.Max()) - low, Vec2(0));
    return {low.x, low.y, size.x, size.y};
}

/// What the panel and those above it let through.
std::optional<Rect> GetClip(const Panel& panel) {
    // No value means that nothing clips, unlike an empty box, which lets nothing through.
    std::optional<Rect> clip;
    for (const Rectangle* above = &panel; above; above = above->GetParentRectangle()) {
        auto* other = dynamic_cast<const Panel*>(above);
        if (!other || !other->Clips()) continue;
        const Rect box = GetWorldBox(*other);
        clip = clip ? GetOverlap(*clip, box) : box;
    }
    return clip;
}

void Append(Geometry& all, const Geometry& part, const Mat4& toWorld) {
    // The 1 makes the matrix move the point as well as turn and scale it.
    for (const Vec3& vertex : part.vertices) all.vertices.emplace_back(toWorld * Vec4(vertex, 1));
    all.uvs.insert(all.uvs.end(), part.uvs.begin(), part.uvs.end());
    all.colours.insert(all.colours.end(), part.colours.begin(), part.colours.end());
}

bool LooksLike(const Widget& widget, const DrawCall& call) {
    return widget.GetTexture() == call.texture && widget.GetMaterial() == call.material &&
           widget.IsGrey() == call.isGrey;
}

/// Adds the panel's calls and numbers them from the given queue on.
void AddDrawCalls(Panel& panel, int renderQueue, std::vector<DrawCall>& calls) {
    const std::optional<Rect> clip = GetClip(panel);
    const size_t first = calls.size();
    for (Widget* widget : panel.GetWidgets()) {
        if (clip && !clip->Overlaps(GetWorldBox(*widget))) continue;
        const Geometry& geometry = widget->GetGeometry();
        if (geometry.Size() == 0) continue;
        // Only the last call is compared. Textures A, B, A make three calls, since joining both A
        // would change what lies over B. The first test keeps a panel from adding to the call of
        // the panel before it.
        if (calls.size() == first || !LooksLike(*widget, calls.back())) {
            // In an explicit panel, all calls share one queue number.
            const int number = panel.renderQueueMode == RenderQueueMode::Explicit ? 0 : int(calls.size() - first);
            calls.push_back({&panel,
                             widget->GetTexture(),
                             widget->GetMaterial(),
                             widget->IsGrey(),
                             renderQueue + number,
                             clip,
                             {},
                             {}});
        }
        Append(calls.back().geometry, geometry, widget->GetSceneObject().GetMatrix());
        calls.back().widgets.push_back(widget);
    }
}

}  // namespace

static std::vector<DrawCall> MakeDrawCalls() {
    constexpr int kFirstRenderQueue = 3000;
    std::vector<DrawCall> calls;
    // If an automatic panel makes three calls, they take 3000 to 3002, and the next one starts at
    // 3003.
    int next = kFirstRenderQueue;
    for (Panel* panel : Panel::GetAll()) {
        const bool isAutomatic = panel->renderQueueMode == RenderQueueMode::Automatic;
        const size_t before = calls.size();
        AddDrawCalls(*panel, isAutomatic ? next : panel->startingRenderQueue, calls);
        // Also those above a panel with a start of its own lie over it.
        if (calls.size() > before) next = std::max(next, calls.back().renderQueue + 1);
    }
    // The sort must be stable: calls with equal numbers, such as those of an explicit panel, stay
    // in the order in which they were made.
    std::ranges::stable_sort(
        calls, {}, [](const DrawCall& call) { return std::pair(call.panel->sortingOrder, call.renderQueue); });
    return calls;
}

std::vector<DrawCall> GetDrawCalls() {
    // Printing may have made a font throw away the characters of texts that were printed before.
    const int rebuilds = TextWidget::CountFontRebuilds();
    std::vector<DrawCall> calls = MakeDrawCalls();
    // If the count has risen, earlier calls may hold texture coordinates from before the rebuild,
    // so all are made again.
    return rebuilds == TextWidget::CountFontRebuilds() ? calls : MakeDrawCalls();
}

std::vector<DrawCall> GetDrawCalls(const Panel& panel) {
    // The other panels are needed too, since the queue numbers of an automatic panel depend on
    // those before it.
    std::vector<DrawCall> calls = GetDrawCalls();
    std::erase_if(calls, [&](const DrawCall& call) { return call.panel != &panel; });
    return calls;
}

}  // namespace engine
