#include <cstdio>

int main() {
    std::puts("The client has no screens yet.");
}
