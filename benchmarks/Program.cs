/*
 * Runs the benchmarks named in the arguments, or all of them if there are none, in order of name,
 * and prints one line for each.
 */
using System.Globalization;
using Mirevo.Benchmarks;

// Has to come first: a LoneBenchmark starts this program again and parses the last line printed,
// which must be its figure.
if (LoneBenchmark.TryShow(args))
    return 0;

var benchmarks = typeof(Benchmark).Assembly.GetTypes()
    .Where(static type => type.IsSubclassOf(typeof(Benchmark)) && !type.IsAbstract)
    .Select(static type => (Benchmark)Activator.CreateInstance(type)!)
    .Where(benchmark => args.Length == 0 || args.Contains(benchmark.Name))
    .OrderBy(static benchmark => benchmark.Name, StringComparer.Ordinal)
    .ToList();
if (benchmarks.Count == 0)
{
    Console.Error.WriteLine($"There is no benchmark {string.Join(", ", args)}.");
    return 1;
}
foreach (var benchmark in benchmarks)
{
    double value = benchmark.Measure();
    Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{benchmark.Name} {value:0.###} {benchmark.Unit}"));
}
return 0;
