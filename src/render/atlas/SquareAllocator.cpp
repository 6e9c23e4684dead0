/*
 * Splits a square area into quarters until a piece just holds the request, and joins them again on
 * release. The nodes form a tree that owns them, while mFreeList points at the squares to hand out
 * and stays sorted, which the search relies on. Mergeable travels up the tree, so a parent tells
 * whether anything below it is taken.
 */
#include "render/atlas/SquareAllocator.h"

#include "core/runtime/Debug.h"

#include <algorithm>
#include <bit>
#include <tuple>

namespace game {

void SquareAllocator::Node::Split() {
    // Quarters from an earlier split are kept, so pointers to them stay valid.
    if (Children[0]) return;
    const int half = Size / 2;
    Children = {std::make_unique<Node>(X, Y, half, this), std::make_unique<Node>(X + half, Y, half, this),
                std::make_unique<Node>(X + half, Y + half, half, this),
                std::make_unique<Node>(X, Y + half, half, this)};
}

void SquareAllocator::Node::SetMergeable(bool value) {
    if (Mergeable == value) return;
    Mergeable = value;
    if (Parent) Parent->SetMergeable(Parent->CalculateMergeability());
}

bool SquareAllocator::Node::CalculateMergeability() const {
    return std::ranges::all_of(Children, [](const auto& child) { return !child || child->Mergeable; });
}

SquareAllocator::SquareAllocator(int size) : mRoot(std::make_unique<Node>(0, 0, Floor(size))), mFreeList{mRoot.get()} {}

int SquareAllocator::Floor(int value) {
    return int(std::bit_floor(unsigned(std::max(value, 1))));
}

int SquareAllocator::Ceil(int value) {
    // Capped at 2^30, the largest power of two an int holds.
    return int(std::bit_ceil(unsigned(std::clamp(value, 1, 1 << 30))));
}

int SquareAllocator::CalculateSquareSize(int width, int height) {
    return Ceil(std::max(width, height));
}

SquareAllocator::Node* SquareAllocator::Allocate(int width, int height) {
    const int size = CalculateSquareSize(width, height);
    QZ::Debug::Log("[SquareAllocator]Allocate: size ={0}", size);
    Node* node = FindFreeNode(size);
    if (!node) return nullptr;
    std::erase(mFreeList, node);
    // Taking 64 from an untouched 512 splits three times and leaves three free squares each of
    // 256, 128 and 64.
    while (size < node->Size) {
        node->Split();
        for (int i = 1; i < 4; ++i) mFreeList.push_back(node->Children[i].get());
        node = node->Children[0].get();
    }
    SortFreeList();
    node->SetMergeable(false);
    return node;
}

// The node must be one that Allocate returned and that hasn't been freed since, or the list would
// hold it twice.
void SquareAllocator::Free(Node* node) {
    if (!node) return;
    node->SetMergeable(true);
    // Climbs to the largest square that came free. Its quarters leave the list on the way, so that
    // no area is offered both whole and in parts.
    while (node->Parent && node->Parent->Mergeable) {
        node = node->Parent;
        for (const auto& child : node->Children) std::erase(mFreeList, child.get());
    }
    mFreeList.push_back(node);
    SortFreeList();
}

SquareAllocator::Node* SquareAllocator::FindFreeNode(int size) const {
    // The list is sorted by size, so the first hit is also the smallest that fits.
    const auto found = std::ranges::find_if(mFreeList, [&](const Node* node) { return node->Size >= size; });
    return found == mFreeList.end() ? nullptr : *found;
}

void SquareAllocator::SortFreeList() {
    std::ranges::sort(mFreeList, {}, [](const Node* node) { return std::tuple(node->Size, node->X, node->Y); });
}

}  // namespace game
