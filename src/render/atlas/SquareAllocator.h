#pragma once

#include <array>
#include <memory>
#include <vector>

namespace game {

/// Hands out power-of-two squares of a square area. Four free quarters merge back into their parent.
class SquareAllocator {
public:
    /// A square, in pixels from the top left corner.
    struct Node {
        int X = 0;
        int Y = 0;
        int Size = 0;
        Node* Parent = nullptr;
        /// Made at the first split and reused afterwards.
        std::array<std::unique_ptr<Node>, 4> Children{};
        /// Neither this square nor any part of it is allocated.
        bool Mergeable = true;

        void Split();
        /// Also updates the squares above.
        void SetMergeable(bool value);
        bool CalculateMergeability() const;
    };

    /// Covers the largest power of two that is not above the size.
    explicit SquareAllocator(int size);

    int GetSize() const { return mRoot->Size; }
    /// The smallest free square that holds the rectangle; null when there is none.
    Node* Allocate(int width, int height);
    void Free(Node* node);

    static int CalculateSquareSize(int width, int height);
    /// The nearest power of two below and above, at least 1.
    static int Floor(int value);
    static int Ceil(int value);

private:
    Node* FindFreeNode(int size) const;
    void SortFreeList();

    std::unique_ptr<Node> mRoot;
    std::vector<Node*> mFreeList;
};

}  // namespace game
