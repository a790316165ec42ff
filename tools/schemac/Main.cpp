// schemac SCHEMA-FOLDER OUTPUT-FOLDER
#include "Writer.hpp"

#include <iostream>

int main(int count, char** arguments)
{
    if (count != 3)
    {
        std::cerr << "schemac SCHEMA-FOLDER OUTPUT-FOLDER\n";
        return 2;
    }
    try
    {
        WriteRecords(Schema(arguments[1]), arguments[2]);
        return 0;
    }
    catch (const std::exception& error)
    {
        std::cerr << "schemac: " << error.what() << "\n";
        return 1;
    }
}
