#include "Demo.h"
#include "engine/Program.h"

int main() {
    return engine::Program::Run({.title = "Demo", .tour = "tools/demo/tour.txt", .start = &BuildDemo});
}
