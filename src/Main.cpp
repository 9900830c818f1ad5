#include "engine/Program.h"

int main() {
    return engine::Program::Run({.title = "Game", .resources = "content/demo", .tour = "content/demo/tour.txt"});
}
