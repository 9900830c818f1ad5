/*
 * Hands out object memory from one free list per size class, filled from chunks that are never
 * given back, so the header in front of a dead object stays readable to a stale Ref. Allocate
 * stamps a new identity; Bury zeroes it and queues the object; Purge later runs the delete, which
 * ends in Free and puts the block back on its list.
 */
#include "engine/world/Object.h"

#include <bit>
#include <cstdlib>
#include <new>
#include <vector>

#include "engine/assets/Asset.h"
#include "engine/world/ObjectMemory.h"
#include "engine/world/World.h"

#if defined(__SANITIZE_ADDRESS__)
#include <sanitizer/asan_interface.h>
#else
#define ASAN_POISON_MEMORY_REGION(address, size) ((void)(address), (void)(size))
#define ASAN_UNPOISON_MEMORY_REGION(address, size) ((void)(address), (void)(size))
#endif

namespace engine {

namespace {

// Sizes up to 1 KB rise in steps of 16 bytes, larger ones double.
constexpr size_t smallStep = 16;
constexpr size_t smallClasses = 64;
constexpr size_t classCount = smallClasses + 32;
constexpr size_t chunkSize = 64 * 1024;

// Needs a size of at least 1, as 0 would wrap around. Size 17 gives (17 + 15) / 16 - 1 = 1, the
// 32-byte class; 1025 gives 64 + bit_width(1) - 1 = 64, the first doubling class.
constexpr size_t ClassOf(size_t size) {
    if (size <= smallStep * smallClasses) return (size + smallStep - 1) / smallStep - 1;
    return smallClasses + static_cast<size_t>(std::bit_width((size - 1) / (smallStep * smallClasses))) - 1;
}
constexpr size_t SizeOf(size_t sizeClass) {
    if (sizeClass < smallClasses) return (sizeClass + 1) * smallStep;
    return (smallStep * smallClasses) << (sizeClass - smallClasses + 1);
}
static_assert(SizeOf(ClassOf(1)) == 16 && SizeOf(ClassOf(1024)) == 1024);
static_assert(SizeOf(ClassOf(1025)) == 2048 && SizeOf(ClassOf(2048)) == 2048 &&
              SizeOf(ClassOf(2049)) == 4096);

// Free blocks hang together by a pointer behind their header.
struct FreeBlock {
    ObjectMemory::Header header;
    FreeBlock* next;
};

FreeBlock* freeBlocks[classCount];
void* chunks;  // all of them, each pointing at the one before; never given back
uint64_t lastId = 0;
size_t blocksInUse = 0;

void AddChunk(size_t sizeClass) {
    const size_t blockSize = sizeof(ObjectMemory::Header) + SizeOf(sizeClass);
    // Class 0 has blocks of 16 + 16 bytes, so a chunk holds 2048; a block of more than 32 KB gets
    // a chunk to itself.
    const size_t count = std::max<size_t>(1, chunkSize / blockSize);
    // The first 16 bytes link the chunks.
    char* const chunk = static_cast<char*>(std::calloc(1, smallStep + count * blockSize));
    if (chunk == nullptr) throw std::bad_alloc();
    *reinterpret_cast<void**>(chunk) = chunks;
    chunks = chunk;
    // Goes backwards so that the list hands the blocks out by rising address.
    for (size_t i = count; i-- > 0;) {
        FreeBlock* const block = reinterpret_cast<FreeBlock*>(chunk + smallStep + i * blockSize);
        block->header.sizeClass = static_cast<uint32_t>(sizeClass);
        block->next = freeBlocks[sizeClass];
        freeBlocks[sizeClass] = block;
        ASAN_POISON_MEMORY_REGION(block + 1, blockSize - sizeof(FreeBlock));
    }
}

std::vector<Object*>& Buried() {
    static auto* const buried = new std::vector<Object*>;
    return *buried;
}

}  // namespace

void* ObjectMemory::Allocate(size_t size) {
    const size_t sizeClass = ClassOf(size);
    if (freeBlocks[sizeClass] == nullptr) AddChunk(sizeClass);
    FreeBlock* const block = freeBlocks[sizeClass];
    freeBlocks[sizeClass] = block->next;
    ASAN_UNPOISON_MEMORY_REGION(&block->next, size);
    // Set before the constructor runs, so a Ref to the object made inside it already works.
    block->header.id = ++lastId;
    block->header.pins = 0;
    ++blocksInUse;
    return &block->next;
}

void ObjectMemory::Free(void* memory) {
    Header& header = static_cast<Header*>(memory)[-1];
    // Covers objects deleted without Bury too. The link below overwrites the first bytes of the
    // dead object, not its header.
    header.id = 0;
    --blocksInUse;
    FreeBlock* const block = reinterpret_cast<FreeBlock*>(&header);
    block->next = freeBlocks[header.sizeClass];
    freeBlocks[header.sizeClass] = block;
    ASAN_POISON_MEMORY_REGION(block + 1, SizeOf(header.sizeClass) - sizeof(void*));
}

size_t ObjectMemory::LiveCount() { return blocksInUse; }

// One call per object: a second would queue it twice, and Purge would delete it twice.
void ObjectMemory::Bury(Object* object) {
    HeaderOf(object).id = 0;
    Buried().push_back(object);
}

void ObjectMemory::Purge() {
    std::vector<Object*>& buried = Buried();
    std::vector<Object*> pinned;
    // Destructors may bury more.
    while (!buried.empty()) {
        std::vector<Object*> now;
        // Taken out first, since a destructor that buries would otherwise grow the vector being
        // walked.
        now.swap(buried);
        for (Object* object : now) {
            if (HeaderOf(object).pins != 0)
                pinned.push_back(object);
            else
                delete object;
        }
    }
    // Pinned ones wait for the next Purge.
    buried = std::move(pinned);
}

void Object::RenewIdentity() {
    // A destroyed object keeps 0; a new identity would make it look alive to Refs made from now
    // on.
    if (GetId() != 0) ObjectMemory::HeaderOf(this).id = ++lastId;
}

void* Object::operator new(size_t size) { return ObjectMemory::Allocate(size); }
void Object::operator delete(void* memory) { ObjectMemory::Free(memory); }

void Destroy(const Ref<Object>& target) { World::DestroyLater(target); }
void DestroyNow(const Ref<Object>& target) {
    if (Object* object = target.Get()) World::Destroy(*object);
}

const TypeInfo& Object::StaticType() {
    static const TypeInfo info =
        detail::ObjectType("Object", nullptr, {}, {}, typeid(Object), sizeof(Object), nullptr);
    return info;
}

DESCRIBE_OBJECT(Asset, Object, name)

}  // namespace engine
