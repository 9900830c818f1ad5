#include <exception>
#include <iostream>

#include "Packer.h"

int main(int count, char** arguments) {
    if (count != 3) {
        std::cerr << "Usage: pack CONTENT_FOLDER OUT_FOLDER\n";
        return 2;
    }
    try {
        Packer(arguments[1], arguments[2]).Run();
        return 0;
    } catch (const std::exception& error) {
        std::cerr << "pack: " << error.what() << "\n";
        return 1;
    }
}
