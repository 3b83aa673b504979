#pragma once

/// Parts of the program that are files of their own, since few starts need them and their libraries take long to
/// load. `client_module` in cmake/Folders.cmake makes them. They lie in the folder "modules" beside the program; those
/// of tests, in their build.
namespace engine::Module {

/// A function of a module, which is opened at its first use and stays open. Throws FileError where there is none. Any
/// thread.
void* Find(const char* module, const char* function);

template <class Function>
Function* Find(const char* module, const char* function) {
    return reinterpret_cast<Function*>(Find(module, function));
}

}  // namespace engine::Module
