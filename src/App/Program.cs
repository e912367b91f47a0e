Console.WriteLine("Mirevo");
