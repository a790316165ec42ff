#include "engine/Program.hpp"

int main(int count, char** arguments)
{
    Engine::Program::Options options;
    return Engine::Program::Parse(count, arguments, options) ? Engine::Program::Run(options) : 2;
}
