#pragma once

#include "engine/base/maths/Rect.h"
#include "render/atlas/DynamicSpriteManagerBase.h"

namespace game {

ENUM(FreeRectChoiceHeuristic, RectBestShortSideFit = 0, RectBestLongSideFit, RectBestAreaFit, RectBottomLeftRule,
     RectContactPointRule)

/// Packs rectangles into one bin, keeping a list of the maximal free rectangles.
class DynamicSpritePacker {
public:
    /// The margin on every side of a sprite, so that filtering never reads a neighbour.
    static constexpr int DA_PADDING = 2;

    DynamicSpritePacker(int width, int height, bool rotations) { Init(width, height, rotations); }
    void Init(int width, int height, bool rotations);
    void Reset();

    /// Sorts the records by size and places all that have a texture in the empty bin; false if one found no place.
    bool PackSprites(DynamicSpriteList& sprites);

    /// The place of the rectangle; an empty one when it doesn't fit.
    Rect Insert(int width, int height, FreeRectChoiceHeuristic method);
    /// Places the best-fitting of the rectangles again and again. Those that don't fit stay in rects.
    void Insert(std::vector<Rect>& rects, std::vector<Rect>& dst, FreeRectChoiceHeuristic method);
    /// The used part of the bin, 0 to 1.
    float Occupancy() const;

private:
    /// The lower, the better; the second number breaks ties.
    using Score = std::pair<float, float>;
    struct Candidate {
        Rect place;
        Score score{INFINITY, INFINITY};
    };

    Candidate ScoreRect(float width, float height, FreeRectChoiceHeuristic method) const;
    Score ScorePlace(const Rect& place, const Rect& free, FreeRectChoiceHeuristic method) const;
    /// The length along which the place touches the bin's edges and the used rectangles.
    float ContactPointScoreNode(const Rect& place) const;
    void PlaceRect(const Rect& node);
    void SplitFreeNode(const Rect& freeNode, const Rect& usedNode);
    void PruneFreeList();

    float binWidth = 0;
    float binHeight = 0;
    bool allowRotations = false;
    std::vector<Rect> usedRectangles;
    std::vector<Rect> freeRectangles;
};

}  // namespace game
