/*
 * Arranges rectangles in a bin by keeping a list of the largest free rectangles, which may overlap
 * one another. ScoreRect tries the corner of each free rectangle and picks the best score under
 * the chosen heuristic. PlaceRect then cuts the taken area out of every free rectangle it touches
 * and prunes those that lie within others. Init or Reset must have set up the empty bin before
 * anything is inserted. PackSprites runs this for a whole sprite list and leaves the bin empty
 * again.
 */
#include "render/atlas/DynamicSpritePacker.h"

#include <algorithm>

namespace game {

// Shared edges count as inside, so equal rectangles contain each other.
static bool IsContainedIn(const Rect& a, const Rect& b) {
    return a.x >= b.x && a.y >= b.y && a.x + a.width <= b.x + b.width && a.y + a.height <= b.y + b.height;
}

static float CommonIntervalLength(float start1, float end1, float start2, float end2) {
    // The intervals 0 to 10 and 6 to 20 share 10 - 6 = 4; for separate ones the difference is
    // negative and becomes 0.
    return std::max(std::min(end1, end2) - std::max(start1, start2), 0.f);
}

static bool CompareDynamicSprite(const std::unique_ptr<DynamicSpriteData>& a,
                                 const std::unique_ptr<DynamicSpriteData>& b) {
    return a->width * a->height > b->width * b->height;
}

void DynamicSpritePacker::Init(int width, int height, bool rotations) {
    binWidth = float(width);
    binHeight = float(height);
    allowRotations = rotations;
    Reset();
}

void DynamicSpritePacker::Reset() {
    usedRectangles.clear();
    freeRectangles = {{0, 0, binWidth, binHeight}};
}

bool DynamicSpritePacker::PackSprites(DynamicSpriteList& sprites) {
    // Large sprites go first, while there are still large gaps, and small ones fill the rest. This
    // reorders the caller's list.
    std::ranges::stable_sort(sprites, CompareDynamicSprite);
    bool allFit = true;
    for (const auto& sprite : sprites) {
        sprite->isPlaced = false;
        if (!sprite->GetTextureReference()) continue;
        // The padding is reserved on both sides, hence twice, and the sprite is then moved inwards
        // by one padding.
        const Rect place = Insert(sprite->width + 2 * DA_PADDING, sprite->height + 2 * DA_PADDING,
                                  FreeRectChoiceHeuristic::RectBestAreaFit);
        // A height of 0 is how Insert reports that nothing fits. The loop goes on, since a smaller
        // sprite may still find room.
        if (place.height == 0) {
            allFit = false;
            continue;
        }
        sprite->x = int(place.x) + DA_PADDING;
        sprite->y = int(place.y) + DA_PADDING;
        sprite->isPlaced = true;
    }
    // Each packing starts from an empty bin, so Occupancy gives 0 after this call.
    Reset();
    return allFit;
}

Rect DynamicSpritePacker::Insert(int width, int height, FreeRectChoiceHeuristic method) {
    const Rect place = ScoreRect(float(width), float(height), method).place;
    if (place.height > 0) PlaceRect(place);
    return place;
}

// Each round scores all remaining rectangles and places the one that fits best, because every
// placement changes the free space. Those that fit nowhere are left in rects; dst receives the
// places in the order they were taken, not in the order of rects.
void DynamicSpritePacker::Insert(std::vector<Rect>& rects, std::vector<Rect>& dst, FreeRectChoiceHeuristic method) {
    dst.clear();
    while (true) {
        Candidate best;
        auto chosen = rects.end();
        for (auto rect = rects.begin(); rect != rects.end(); ++rect) {
            const Candidate candidate = ScoreRect(rect->width, rect->height, method);
            // On a tie the earlier rectangle wins. One that fits nowhere keeps the starting score
            // and is passed over too.
            if (candidate.score >= best.score) continue;
            best = candidate;
            chosen = rect;
        }
        if (chosen == rects.end()) return;
        PlaceRect(best.place);
        dst.push_back(best.place);
        rects.erase(chosen);
    }
}

float DynamicSpritePacker::Occupancy() const {
    float area = 0;
    for (const Rect& used : usedRectangles) area += used.width * used.height;
    return area > 0 ? area / (binWidth * binHeight) : 0;
}

DynamicSpritePacker::Candidate DynamicSpritePacker::ScoreRect(float width, float height,
                                                              FreeRectChoiceHeuristic method) const {
    Candidate best;
    const auto consider = [&](const Rect& place, const Rect& free) {
        if (place.width > free.width || place.height > free.height) return;
        const Score score = ScorePlace(place, free, method);
        if (score < best.score) best = {place, score};
    };
    for (const Rect& free : freeRectangles) {
        consider({free.x, free.y, width, height}, free);
        if (allowRotations) consider({free.x, free.y, height, width}, free);
    }
    return best;
}

// Lower scores are better, and the second value breaks ties. For a 40 x 30 place in a 100 x 50
// free rectangle, the sides left over are 60 and 20: the short side rule gives {20, 60} and the
// area rule {5000 - 1200, 20} = {3800, 20}.
DynamicSpritePacker::Score DynamicSpritePacker::ScorePlace(const Rect& place, const Rect& free,
                                                           FreeRectChoiceHeuristic method) const {
    const float shortSide = std::min(free.width - place.width, free.height - place.height);
    const float longSide = std::max(free.width - place.width, free.height - place.height);
    switch (method) {
        using enum FreeRectChoiceHeuristic;
        case RectBestShortSideFit: return {shortSide, longSide};
        case RectBestLongSideFit: return {longSide, shortSide};
        case RectBestAreaFit: return {free.width * free.height - place.width * place.height, shortSide};
        case RectBottomLeftRule: return {place.y + place.height, place.x};
        // Negated because more contact is better while the lowest score wins.
        case RectContactPointRule: return {-ContactPointScoreNode(place), 0};
    }
    return Candidate().score;
}

// Adds up how much of the outline touches the bin's edges or used rectangles. A 10 x 20 place in
// the corner of a larger bin gets 20 + 10 = 30, and a used rectangle that starts at x = 10 and
// spans y = 5 to 15 adds 10.
float DynamicSpritePacker::ContactPointScoreNode(const Rect& place) const {
    const Vec2 end = place.Max();
    float length = 0;
    if (place.x == 0 || end.x == binWidth) length += place.height;
    if (place.y == 0 || end.y == binHeight) length += place.width;
    for (const Rect& used : usedRectangles) {
        const Vec2 usedEnd = used.Max();
        if (used.x == end.x || usedEnd.x == place.x) length += CommonIntervalLength(used.y, usedEnd.y, place.y, end.y);
        if (used.y == end.y || usedEnd.y == place.y) length += CommonIntervalLength(used.x, usedEnd.x, place.x, end.x);
    }
    return length;
}

void DynamicSpritePacker::PlaceRect(const Rect& node) {
    const auto overlaps = [&](const Rect& free) { return free.Overlaps(node); };
    // Loops over a copy because SplitFreeNode appends to freeRectangles.
    for (const Rect& free : std::vector(freeRectangles)) {
        if (overlaps(free)) SplitFreeNode(free, node);
    }
    // The strips just added lie outside the node, so this removes only the rectangles that were
    // split.
    std::erase_if(freeRectangles, overlaps);
    PruneFreeList();
    usedRectangles.push_back(node);
}

// Each strip takes the full width or height of the free rectangle, so strips can overlap. Taking
// 40 x 30 from the corner of a 100 x 100 area leaves 100 x 70 below and 60 x 100 to the right; the
// other two have no extent and are dropped.
void DynamicSpritePacker::SplitFreeNode(const Rect& freeNode, const Rect& usedNode) {
    const Vec2 freeEnd = freeNode.Max();
    const Vec2 usedEnd = usedNode.Max();
    const Rect above{freeNode.x, freeNode.y, freeNode.width, usedNode.y - freeNode.y};
    const Rect below{freeNode.x, usedEnd.y, freeNode.width, freeEnd.y - usedEnd.y};
    const Rect left{freeNode.x, freeNode.y, usedNode.x - freeNode.x, freeNode.height};
    const Rect right{usedEnd.x, freeNode.y, freeEnd.x - usedEnd.x, freeNode.height};
    for (const Rect& rest : {above, below, left, right}) {
        if (rest.width > 0 && rest.height > 0) freeRectangles.push_back(rest);
    }
}

// A free rectangle within another offers no extra place and would only make the list grow with
// every split.
void DynamicSpritePacker::PruneFreeList() {
    std::vector<Rect> maximal;
    for (const Rect& free : freeRectangles) {
        // Of two equal rectangles the later one stays.
        std::erase_if(maximal, [&](const Rect& kept) { return IsContainedIn(kept, free); });
        const auto holdsIt = [&](const Rect& kept) { return IsContainedIn(free, kept); };
        if (std::ranges::none_of(maximal, holdsIt)) maximal.push_back(free);
    }
    freeRectangles = std::move(maximal);
}

}  // namespace game
