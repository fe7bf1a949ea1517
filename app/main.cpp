#include "engine/program/Program.h"

int main(int argc, char** argv) {
    return engine::Program::Run(argc, argv, "Quibbleton", "preloader", {"fa", "en"});
}
