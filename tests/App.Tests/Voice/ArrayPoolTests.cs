/*
 * Checks a pool of arrays of one fixed length: it hands out the last one returned first, keeps no
 * more than its maximum and ignores what does not fit.
 */
using Mirevo.Voice;

namespace Mirevo.App.Tests.Voice;

public sealed class ArrayPoolTests
{
    [Fact]
    public void TheArrayReturnedLastIsHandedOutFirst()
    {
        var pool = new ArrayPool<int>(arraySize: 3, maxPoolSize: 2);
        int[][] arrays = [[1, 1, 1], [2, 2, 2], [3, 3, 3]];
        foreach (int[] array in arrays)
            pool.Return(array);
        // The third array found the pool full and was dropped. The two kept come back with their
        // old contents, and the empty pool then makes a new array of zeros.
        Assert.Equal(2, pool.PooledCount);
        Assert.Same(arrays[1], pool.Rent());
        Assert.Equal([1, 1, 1], pool.Rent());
        Assert.Equal([0, 0, 0], pool.Rent());
    }

    [Fact]
    public void OnlyItsOwnLengthIsTakenAndClearedWhenAsked()
    {
        var pool = new ArrayPool<int>(arraySize: 3, maxPoolSize: 2);
        // Neither null nor a wrong length throws; both are left out.
        pool.Return(null);
        pool.Return([1, 2]);
        Assert.Equal(0, pool.PooledCount);
        pool.Return([1, 2, 3], clearArray: true);
        Assert.Equal([0, 0, 0], pool.Rent());
    }
}
